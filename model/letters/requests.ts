import type { LetterAsk } from './letter'

/** A letter that somebody asks for. */
export interface LetterRequest {
  id: string
  personId: string
  person: string
  template: string
  templateName: string
  /** it isn't on the list: they say in their own words what they need */
  custom: boolean
  details: Record<string, string>
  /** of a letter that a manager wrote for somebody, with another's signature: whoever sends it reads it first */
  written?: WrittenForOther
  note: string
  at: string
  status: 'pending' | 'issued' | 'declined' | 'cancelled'
  /** of the letter that answers it */
  ref: string
  reason: string
  decidedBy: string
}

interface WrittenForOther {
  personId: string
  person: string
  fills: Record<string, string>
  signerId: string
}

export interface RequestableLetter {
  key: string
  name: string
  descr: string
  asks: LetterAsk[]
}

export const CUSTOM_LETTER: RequestableLetter = {
  key: 'custom',
  name: 'Something else',
  descr: "A letter that isn't on this list. Say what you need and the People admin writes it.",
  asks: [
    { key: 'what', label: 'What do you need?', type: 'text' },
    { key: 'purpose', label: 'What is it for?', type: 'text', optional: true },
  ],
}

export const LONGEST_REQUEST_NOTE = 400
