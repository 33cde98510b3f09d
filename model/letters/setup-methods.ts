import type { Traits } from '../traits'
import type { LetterAudience, LetterLibrary, LetterTemplate, ReferenceStyle, Signatory } from './letter'
import type { Letterhead, LetterheadDesign, LetterheadDrift } from './letterhead'
import type { TakenReference } from './reference'

/** What a company's letters are made from. */
export interface LetterSetupMethods {
  'docs.letters'(): LetterLibrary
  'docs.audience'(): LetterAudience
  /** private details for a letter to each of these people; `keys` are those its wording uses by now */
  'docs.private'(template: string, people: string[], keys?: string[]): Record<string, Record<string, string>>

  /** without a key, a new one */
  'docs.template.save'(draft: TemplateDraft): LetterTemplate
  /** a built-in one goes back to its own wording, any other is deleted */
  'docs.template.reset'(key: string): void
  'docs.template.hide'(key: string, hidden: boolean): void

  'docs.letters.settings'(settings: { refStyle: ReferenceStyle; verify: boolean }): void
  /** as many numbers as there are letters, in their order */
  'docs.refs.take'(template: string, count: number): TakenReference[]
  /** answers the number that the next letter of this kind gets */
  'docs.refs.seed'(template: string, next: number): { next: string }

  'docs.seal.save'(b64: string, mime: string, name: string): SealState
  'docs.seal.remove'(): SealState

  /** without an id, a new one; these answer the whole list */
  'docs.signatory.save'(draft: SignatoryDraft): Signatory[]
  'docs.signatory.image'(id: string, b64: string, mime: string, name: string): Signatory[]
  'docs.signatory.remove'(id: string): Signatory[]

  'docs.letterhead.save'(slot: LetterheadSlot, b64: string, mime: string, name: string): Letterhead
  'docs.letterhead.remove'(slot: LetterheadSlot): Letterhead
  'docs.letterhead.design'(design: LetterheadDesign, use: Letterhead['use']): Letterhead
  /** the letterhead is still right, whatever changed about the company */
  'docs.letterhead.ack'(): Letterhead
  'docs.letterhead.drift'(): { drift?: LetterheadDrift }
  'legacy:apiKxLogo'(dataUrl: string, name: string, mime: string): void
}

export const letterSetupTraits = {
  'docs.letters': 'read anew',
  'docs.audience': 'read anew',
  'docs.private': 'read anew',
  'docs.letterhead.drift': 'read anew',
} as const satisfies Traits<LetterSetupMethods>

export type TemplateDraft = Pick<
  LetterTemplate,
  'name' | 'grp' | 'descr' | 'code' | 'subject' | 'body' | 'asks' | 'opts'
> & {
  key?: string | undefined
  /** the one that was changed: it's refused when somebody else saved since */
  version?: number | undefined
}

export type SignatoryDraft = Pick<Signatory, 'name' | 'defaultFor'> & {
  id?: string | undefined
  title: string
}

export type SealState = Pick<LetterLibrary, 'seal' | 'sealFrom'>
export type LetterheadSlot = 'header' | 'footer'
