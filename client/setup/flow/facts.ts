/*
 * Turns the setup state into pairs of label and value for a summary. factsOf puts the company's
 * facts ahead of the module's own, which are worked out from step answers, saved step data and
 * company fields. A fact that isn't in place keeps its label and gets undefined as its value.
 */
import {
  ANSWER_LABELS,
  type AnswerKind,
  type OnboardState,
  type SetupModule,
  type SetupSectionId,
  setupStepData,
} from '../../../model/setup/setup'

/** What is in place so far; nothing as long as it isn't. */
export type Fact = [label: string, value: string | undefined]

export const factsOf = (state: OnboardState, module: SetupModule) => [
  ...companyFacts(state),
  ...MODULE_FACTS[module](state),
]

function companyFacts({ company: { fields } }: OnboardState): Fact[] {
  // Missing parts drop out before the join, so no stray dot is left: an e-TIN and the status
  // 'Registered' give "e-TIN on file · Registered", an e-TIN alone gives "e-TIN on file".
  const tax = [fields['e-TIN'] && 'e-TIN on file', fields['VAT status']].filter(Boolean).join(' · ')
  return [
    ['Company', fields['Company name']],
    ['Kind', fields['Legal form']],
    ['Financial year ends', fields['Year end']],
    ['Tax', tax || undefined],
  ]
}

const MODULE_FACTS: Record<SetupModule, (state: OnboardState) => Fact[]> = {
  money(state) {
    const stateOf = statesOf(state, 'money')
    const { how } = setupStepData(state, 'money', 'start')
    const opening = stateOf('opening')
    return [
      ['Starting', stateOf('start') && (how ? STARTING[how] : 'Chosen')],
      ['Books', stateOf('books') === 'done' ? 'Switched on: chart of accounts and periods made' : undefined],
      ['Where money is kept', stateOf('places') && 'Each place has its own book'],
      ['Opening money', opening && OPENING[opening]],
      ['VAT and withholding', stateOf('tax') && 'Worked out on every entry'],
    ]
  },
  compliance(state) {
    const stateOf = statesOf(state, 'compliance')
    const registrations = stateOf('registrations')
    // A known date wins over the answer; without one, the answer's label is shown, if there is an
    // answer.
    const { 'Trade licence valid to': validTo } = state.company.fields
    return [
      [
        'Registrations',
        validTo ? `Trade licence to ${validTo}` : registrations && ANSWER_LABELS[registrations],
      ],
      ['Where you stand', stateOf('stand') && 'Catch-up known'],
      ['Calendar', stateOf('track') === 'done' ? 'Made: every deadline from your start date' : undefined],
    ]
  },
  documents(state) {
    const reading = statesOf(state, 'documents')('ai')
    // Before the checklist has saved anything there are no items, and the lookups below still need
    // an object.
    const { items = {} } = setupStepData(state, 'documents', 'checklist')
    // A paper counts once, whether the file has it, the checklist says 'have', or both. Of 8
    // papers, 2 in the file and 1 other ticked give "3 of 8 papers in place".
    const inPlace = state.file.filter(({ key, have }) => have || items[key] === 'have').length
    return [
      [
        'Vexo reading',
        reading &&
          (reading === 'done' ? 'On, with your approval for every change' : 'Off: rules sort your files'),
      ],
      ['Company file', `${inPlace} of ${state.file.length} papers in place`],
    ]
  },
}

/**
 * Fixes state and section first, then looks up steps by id. An unknown id and an unanswered step
 * both give undefined.
 */
const statesOf =
  ({ sections }: OnboardState, section: SetupSectionId) =>
  (id: string) =>
    sections[section].steps.find(step => step.id === id)?.state

const STARTING = {
  new: 'A new company',
  catchup: 'Catching up from bank statements',
  tb: "From an accountant's trial balance",
  not_sure: "We'll recommend",
}

const OPENING: Record<AnswerKind, string> = {
  done: 'Entered',
  estimate: 'Estimated, to confirm',
  later: 'Later',
  na: 'Nothing yet: a new company',
  dont: 'To find',
}
