/*
 * Keeps the letter settings of the company in one record under a fixed id, and fills in defaults
 * until something is saved.
 */
import type { ReferenceStyle } from '../../model/letters/letter'
import { USUAL_STYLE } from '../../model/letters/reference'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { refuse } from '../kernel/refusal'
import { kind } from '../kernel/store/kind'

interface LetterSettings {
  refStyle: ReferenceStyle
  /** letters carry a code that leads to their check page */
  verify: boolean
  /** id of the stored picture */
  seal: string
}

export const Settings = kind<LetterSettings>('letter_settings', { area: 'letters', history: true })

const ID = 'letters'

export function letterSettings(call: ReadCall): LetterSettings {
  // Nothing is stored before the first change. The code is then the first run of two or more Latin
  // letters or digits in the company name, so “A.B. Knitwear” gives KNITWEAR, and a name without
  // such a run gives an empty code.
  const { refStyle, verify, seal } = call.records(Settings).get(ID) ?? {
    refStyle: { ...USUAL_STYLE, co: companyCode(companyDetails(call).name) },
    verify: true,
    seal: '',
  }
  // Picked one by one, so other fields of the stored record don't get out.
  return { refStyle, verify, seal }
}

export function changeSettings(call: ChangeCall, changes: Partial<LetterSettings>) {
  // Writes the whole record, so settings left out of the changes keep their value. The id comes
  // last and can't be replaced.
  call.records(Settings).put({ ...letterSettings(call), ...changes, id: ID })
}

/** Without a running number, letters would share one. */
export function saveSettings(call: ChangeCall, settings: Pick<LetterSettings, 'refStyle' | 'verify'>) {
  if (!settings.refStyle.pattern.includes('{SEQ}'))
    refuse('Put {SEQ} into the pattern: without it, two letters would get the same number.')
  changeSettings(call, settings)
}

/** "PADMA" for Padma Garments Ltd. */
const companyCode = (name: string) =>
  (name.toUpperCase().match(/[A-Z\d]{2,}/)?.[0] ?? '').slice(0, LONGEST_CODE)

const LONGEST_CODE = 12
