import { upperFirst } from '../words'
import type { LetterAsk, LetterOptions, LetterTemplate } from './letter'
import { FIELD_KEY } from './letter-doc'
import type { TemplateDraft } from './setup-methods'

export const NEW_TEMPLATE: TemplateDraft = {
  name: '',
  grp: 'other',
  descr: '',
  code: 'LTR',
  subject: '',
  body: {
    type: 'doc',
    content: [
      {
        type: 'paragraph',
        content: [
          { type: 'text', text: 'Dear ' },
          { type: 'field', attrs: { key: 'name' } },
          { type: 'text', text: ',' },
        ],
      },
      { type: 'paragraph' },
    ],
  },
  asks: [],
  opts: {
    addressed: true,
    heading: '',
    closing: 'Sincerely,',
    sign: '',
    seal: false,
    ack: false,
    requestable: false,
  },
}

/** What the editor changes of a template. */
export function draftOf(template?: LetterTemplate): TemplateDraft {
  if (!template) return NEW_TEMPLATE
  const { key, version, name, grp, descr, code, subject, body, asks, opts } = template
  return { key, version, name, grp, descr, code, subject, body, asks, opts }
}

/** What codes in reference numbers are made of. */
export const codeText = (typed: string, longest: number) =>
  typed
    .toUpperCase()
    .replaceAll(/[^A-Z\d]/g, '')
    .slice(0, longest)

const TO_WHOM = 'TO WHOM IT MAY CONCERN'

/** A title that somebody typed stays, whomever the letter is to. */
export function withAddressee(options: LetterOptions, addressed: boolean): LetterOptions {
  const { heading } = options
  const usual = addressed ? (heading === TO_WHOM ? '' : heading) : heading || TO_WHOM
  return { ...options, addressed, heading: usual }
}

/** "detailOne" for "Detail: one" */
export function askKeyFromLabel(label: string) {
  const words = label
    .replaceAll(/[^A-Za-z\d ]/g, ' ')
    .split(' ')
    .filter(Boolean)
    .map(word => word.toLowerCase())
  return words
    .map((word, at) => (at ? upperFirst(word) : word))
    .join('')
    .replace(/^\d+/, '')
    .slice(0, 40)
}

/** One more detail to ask for. Its key is no other's: two blanks would share one answer. */
export function withNewAsk(asks: LetterAsk[]): LetterAsk[] {
  const label = `Detail ${asks.length + 1}`
  const taken = new Set(asks.map(({ key }) => key))
  let number = asks.length + 1
  while (taken.has(askKeyFromLabel(label) + number)) number++
  return [...asks, { key: askKeyFromLabel(label) + number, label, type: 'text' }]
}

export const subjectFields = (subject: string) =>
  [...subject.matchAll(new RegExp(`\\{(${FIELD_KEY})\\}`, 'g'))].map(([, key]) => key as string)
