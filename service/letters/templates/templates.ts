/*
 * Reads letter templates by laying what a company stored in Templates over the built-in wordings
 * from SHELVES, matched by key. One function lists them, one fetches a single letter, and one also
 * refuses letters that the caller may not issue. All go through templateReader, so the rights are
 * judged in one place. It looks up the caller's rights once and returns a function that is then
 * run for each letter.
 */
import { privateFieldCheck } from '../../../model/letters/field-values'
import type { LetterTemplate } from '../../../model/letters/letter'
import { CUSTOM_LETTER } from '../../../model/letters/requests'
import type { TemplateDraft } from '../../../model/letters/setup-methods'
import type { ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { kind, type Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { LETTER_FIELDS } from '../fields'
import { isLetterAdmin, privateRights } from '../rights'
import { SHELVES } from './built-in'

export type Wording = Omit<TemplateDraft, 'key' | 'version'>

/** What a company changed about a built-in letter, which has that letter's key, or a letter of its own. */
export interface OwnTemplate {
  wording?: Wording
  hidden: boolean
  /** counts the changes of its wording */
  version: number
  by: string
  at: string
}

export const Templates = kind<OwnTemplate>('letter_template', { area: 'letters', history: true })

const BUILT_IN = new Map(
  SHELVES.flatMap(({ id: grp, letters }) =>
    letters.map(({ key, ...letter }): [string, Wording] => [key, { ...letter, grp }]),
  ),
)

export const isBuiltIn = (key: string) => BUILT_IN.has(key)

/** All letters of the company, hidden ones too; each says whether the caller may issue it. */
export function letterTemplates(call: ReadCall): LetterTemplate[] {
  const own = new Map(
    call
      .records(Templates)
      .find()
      .map(record => [record.id, record]),
  )
  const added = [...own.values()].filter(({ id }) => !isBuiltIn(id))
  const shown = templateReader(call)
  // Built-in letters come first, in the order of the shelves. A company's own record without a
  // wording is left out, since it has no text to fall back on.
  return [
    ...[...BUILT_IN].map(([key, wording]) => shown(key, wording, own.get(key))),
    ...added.flatMap(record => (record.wording ? [shown(record.id, record.wording, record)] : [])),
  ]
}

export function letterTemplate(call: ReadCall, key: string): LetterTemplate {
  const record = call.records(Templates).get(key)
  // Refuses only if the key is neither built in nor stored with a wording. The built-in text is
  // just the fallback here, as the reader prefers the record's.
  const wording = BUILT_IN.get(key) ?? record?.wording ?? refuseUnseen()
  return templateReader(call)(key, wording, record)
}

/** A template from which the caller may make letters. */
export function issuableTemplate(call: ReadCall, key: string) {
  const template = letterTemplate(call, key)
  if (!template.canIssue) refuse("You can't issue this letter. Ask an owner or a People admin.", 'forbidden')
  return template
}

function templateReader(call: ReadCall) {
  const isAdmin = isLetterAdmin(call)
  const canPrivate = privateRights(call)
  const { nameOf } = everyone(call)
  const leftToAdmins = new Set(SHELVES.filter(({ byAdmins }) => byAdmins).map(({ id }) => id))

  return (key: string, original: Wording, record?: Rec<OwnTemplate>): LetterTemplate => {
    // A stored wording replaces the built-in one whole, not field by field.
    const wording = record?.wording ?? original
    // Judged on the wording in force, edits included. A blocked result stops admins too, but
    // keptBack is given only to callers who could otherwise issue the letter.
    const { blocked } = privateFieldCheck(wording.body, { fields: LETTER_FIELDS, canPrivate }, wording.asks)
    // its words are theirs to write
    const isTheirs = isAdmin || (key !== CUSTOM_LETTER.key && !leftToAdmins.has(wording.grp))
    return {
      key,
      ...wording,
      builtin: isBuiltIn(key),
      edited: isBuiltIn(key) && Boolean(record?.wording),
      hidden: Boolean(record?.hidden),
      canIssue: isTheirs && !blocked,
      ...(isTheirs && blocked && { keptBack: blocked }),
      version: record?.version ?? 0,
      updatedBy: nameOf(record?.by),
      updatedAt: record?.at ?? '',
    }
  }
}
