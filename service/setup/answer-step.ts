/*
 * Takes an answer through its checks, lets the step save what belongs elsewhere, keeps the rest,
 * and then opens whatever answeredModules reports. Opening a module puts its unanswered questions
 * off, unless it was in use already.
 */
import type { GivenAnswer, SetupModule, SetupSectionId, WhyOpen } from '../../model/setup/setup'
import { mayAnswer, setupAnswers } from '../compliance'
import { as } from '../kernel/arguments'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { refuse } from '../kernel/refusal'
import { keepAnswer, keptData, setup } from './answers'
import { answeredModules, mayAnswerIn, STEPS, stepsOf } from './state'

/** Saves one answer where it belongs, and opens what nothing is left to ask for. */
export function answerStep(
  call: ChangeCall,
  section: SetupSectionId,
  id: string,
  state: GivenAnswer,
  values: unknown,
) {
  if (!mayAnswerIn(call, section)) refuse('An owner answers these questions.', 'forbidden')
  const step = STEPS[section].find(step => step.id === id) ?? refuse('There is no such question.')
  if (!step.answers.includes(state)) refuse('This question takes another answer.')
  // Starts from the data kept earlier, so a switch to 'later' changes the state without losing
  // what was typed.
  let data = keptData(call, section, id)
  if (state === 'done') {
    const given = step.takes ? as('answer', step.takes).check(values) : undefined
    keepingWhatWasSaid(call, () => {
      // A save that returns undefined leaves the earlier data in place; an object replaces it
      // whole.
      data = step.save?.(call, given) ?? data
    })
  }
  keepAnswer(call, section, id, { state, data })
  const { open } = setup.get(call)
  for (const module of answeredModules(call)) if (!open[module]) openModule(call, module, 'answered')
}

/** Its questions stay: what nobody answered waits for whoever goes on with them. */
export function openModule(call: ChangeCall, module: SetupModule, why: WhyOpen) {
  // Read afresh, because answerStep may just have opened another module and the save below writes
  // the whole open record.
  const { open } = setup.get(call)
  if (open[module]) return
  setup.save(call, { open: { ...open, [module]: why } })
  if (why === 'in_use') return
  // Writes 'later' past the check in answerStep, so it also lands on questions that don't offer
  // it.
  for (const { id, state } of stepsOf(call)[module])
    if (!state) keepAnswer(call, module, id, { state: 'later' })
}

/** Once Money or Compliance go by what was said, a People admin only adds to it. */
function keepingWhatWasSaid(call: ChangeCall, save: () => void) {
  const { open } = setup.get(call)
  if (mayAnswer(call) || !(open.money || open.compliance)) return save()
  const before = whatIsSaid(call)
  save()
  const after = new Map(whatIsSaid(call))
  // A changed or blanked detail is refused, while one that was blank isn't in before and may be
  // filled in.
  if (before.some(([detail, said]) => said !== after.get(detail)))
    refuse(
      'Money or Compliance go by part of this. Leave that as it was, or ask an owner to change it.',
      'forbidden',
    )
}

function whatIsSaid(call: ReadCall) {
  const { vat, papers } = companyDetails(call)
  const said = { ...papers, ...setupAnswers(call), vat: vat?.at(-1)?.status }
  return Object.entries(said).filter(([, value]) => value !== undefined && value !== '')
}
