import {
  isLeftForLater,
  type OnboardState,
  type SetupModule,
  type SetupSectionId,
  type SetupStep,
} from '../../../model/setup/setup'

/** A question with the section that it belongs to. */
export interface SetupRow extends SetupStep {
  section: SetupSectionId
}

/** What every part asks comes first, unless it is known though nobody answered it here. */
export function setupRows({ sections }: OnboardState, module: SetupModule): SetupRow[] {
  const { open, steps } = sections.basics
  const isKnown = open && steps.every(({ state }) => !state)
  const of = (section: SetupSectionId) => sections[section].steps.map(step => ({ ...step, section }))
  return [...(isKnown ? [] : of('basics')), ...of(module)]
}

export const keyOf = ({ section, id }: Pick<SetupRow, 'section' | 'id'>) => `${section}.${id}`

export const firstRow = (rows: SetupRow[]) =>
  rows.find(({ state }) => !state) ?? rows.find(isLeftForLater) ?? rows[0]

/** The next question that nobody answered, also one before; else the same again. */
export function rowAfter(rows: SetupRow[], answered: string) {
  const at = rows.findIndex(row => keyOf(row) === answered)
  const open = (row: SetupRow) => !row.state && keyOf(row) !== answered
  return rows.slice(at + 1).find(open) ?? rows.find(open) ?? rows[at]
}
