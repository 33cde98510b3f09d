import type { Letterhead, LetterheadDesign } from '../../../model/letters/letterhead'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'

export interface KeptLetterhead {
  use: Letterhead['use']
  /** ids of stored pictures */
  header: string
  footer: string
  design?: LetterheadDesign
  /** when somebody last set it, or looked at it and found it right; empty before the first time */
  checkedAt: string
}

export const Letterheads = kind<KeptLetterhead>('letterhead', { area: 'letters', history: true })

export const LETTERHEAD_ID = 'letterhead'

export const keptLetterhead = (call: ReadCall): KeptLetterhead =>
  call.records(Letterheads).get(LETTERHEAD_ID) ?? {
    use: { header: 'design', footer: 'design' },
    header: '',
    footer: '',
    checkedAt: '',
  }
