import type { LetterAsk, LetterOptions } from '../../../../model/letters/letter'
import type { TemplateDraft } from '../../../../model/letters/setup-methods'

/** A letter that every company has, until it changes the wording. */
export type BuiltInLetter = Omit<TemplateDraft, 'key' | 'grp'> & { key: string }

const ADDRESSED: LetterOptions = {
  addressed: true,
  heading: '',
  closing: 'Sincerely,',
  sign: '',
  seal: false,
  ack: false,
  requestable: false,
}

/** To the person themselves. */
export const toThem = (options: Partial<LetterOptions> = {}): LetterOptions => ({ ...ADDRESSED, ...options })

/** About the person, for whoever they show it to. */
export const toWhom = (options: Partial<LetterOptions> = {}): LetterOptions => ({
  ...ADDRESSED,
  addressed: false,
  heading: 'TO WHOM IT MAY CONCERN',
  seal: true,
  ...options,
})

type More = Partial<Omit<LetterAsk, 'key' | 'label' | 'type'>>
const asks =
  (type: LetterAsk['type']) =>
  (key: string, label: string, more: More = {}): LetterAsk => ({ key, label, type, ...more })

export const askText = asks('text')
export const askLong = asks('long')
export const askDate = asks('date')
export const askMoney = asks('money')
export const askChoice = (key: string, label: string, options: string[], more: More = {}): LetterAsk => ({
  key,
  label,
  type: 'select',
  options,
  ...more,
})

export const lastDay = askDate('lastDay', 'Last working day')
