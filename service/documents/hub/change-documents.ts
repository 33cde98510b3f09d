import { addDays, shortDate, todayBd } from '../../../model/dates'
import type { DocumentChanges } from '../../../model/documents/hub'
import type { ChangeCall } from '../../kernel/call'
import { dropFile } from '../../kernel/files/keep-file'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { documentKinds, isKeptForGood } from '../document-kinds'
import { type Document, Documents } from '../documents'
import { isInBooks, linksOf, takeForBooks } from '../links'
import { namesOn } from '../names-on'
import { versionsOf } from '../newest-version'
import { documentScope, editedDocument, isCompanysWord, managesDocuments, mayAdd, mayEdit } from '../reach'
import { readLater } from '../reading/read-document'
import { keptOf } from '../reading/without-sealed'
import { filedNow, refuseCompanysWord } from '../sorting/file-documents'
import { reopenRequest } from './requests'

/** Changes what is said of a document; an upload that waits in To sort is filed by that. */
export function saveDocument(call: ChangeCall, { id, ...changes }: DocumentChanges) {
  const document = editedDocument(call, id, mayEdit)
  const { type, personId = document.personId, access } = changes
  if (type && !documentKinds(call).some(({ key }) => key === type)) refuse('There is no such type.')
  if (personId !== document.personId && personId && !mayAdd(documentScope(call, personId)))
    refuse("You can't add to this record.", 'forbidden')
  if (access === 'owners' && document.access !== 'owners' && call.me.role !== 'owner')
    refuse('Only an owner can keep a document for owners.', 'forbidden')
  if (isCompanysWord({ personId, access: access ?? document.access }) && !managesDocuments(call))
    refuseCompanysWord()
  const saved = call.records(Documents).save({
    ...document,
    ...changes,
    ...(personId !== document.personId && { names: namesOn(call, { ...document, personId }) }),
    ...(document.status === 'review' && filedNow(call, document)),
  })
  if (keptOf(saved) > keptOf(document)) readLater(call, saved.id)
  if (!saved.personId && isInBooks(call, saved.id)) takeForBooks(call, saved.id)
  if (!saved.neverFiled) call.tell('document.filed', { document: saved.id })
}

export function archiveDocument(call: ChangeCall, id: string, yes: boolean) {
  const document = editedDocument(call, id, mayEdit)
  if (!yes && document.status !== 'archived') refuse("This isn't in the archive any more.", 'stale')
  const before = document.status === 'archived' ? stateBefore(call, document) : document.status
  call
    .records(Documents)
    .change(
      document.id,
      yes ? { status: 'archived', neverFiled: before === 'review' } : { status: before, neverFiled: false },
    )
}

/** What went into the archive unfiled used to be shown there as if somebody had filed it. */
export function hideUnfiledPapers(call: ChangeCall) {
  for (const document of call.records(Documents).find({ status: 'archived', module: 'hub' }))
    if (stateBefore(call, document) === 'review')
      call.records(Documents).change(document.id, { neverFiled: true })
}

/** Where it was when somebody archived it, also if that was an earlier version. */
const stateBefore = (call: ChangeCall, document: Rec<Document>) =>
  versionsOf(call, document)
    .flatMap(({ id }) => call.records(Documents).past(id))
    .map(({ changes }) => changes.status?.[1])
    .findLast(status => status === 'review' || status === 'filed') ?? 'filed'

/** For good, with its files. What the law wants kept is refused; uploads that nobody has filed just go. */
export function deleteDocument(call: ChangeCall, id: string, why: string) {
  const document = editedDocument(call, id, mayEdit)
  if (document.status !== 'review' && why.length < 1) refuse('Say in a few words why.')
  const versions = versionsOf(call, document)
  checkMayGo(call, versions)
  const [first = document] = versions
  if (document.status === 'review' || document.neverFiled)
    reopenRequest(
      call,
      first,
      versions.map(({ id }) => id),
    )
  for (const version of versions) {
    if (version.file) dropFile(call, version.file)
    call.records(Documents).remove(version.id, why)
  }
}

function checkMayGo(call: ChangeCall, versions: Rec<Document>[]) {
  if (versions.some(({ id }) => isInBooks(call, id)))
    refuse('This proves something in Money. Archive it instead.')
  if (versions.some(({ id }) => linksOf(call, id).some(({ kind }) => kind === 'comp_task')))
    refuse('This proves a task in Compliance. Remove it there first, or archive it instead.')
  const filed = versions.flatMap(({ id }) => everFiled(call, id))
  if (filed.some(({ type }) => isKeptForGood(type)))
    refuse('The law wants this kept for good. Archive it instead.')
  const kinds = new Map(documentKinds(call).map(({ key, keep }) => [key, keep]))
  const years = Math.max(0, ...filed.map(({ type }) => kinds.get(type) ?? 0))
  const [latest = ''] = filed
    .map(({ issued, at }) => issued || at.slice(0, 10))
    .sort((one, other) => other.localeCompare(one))
  const kept = stillKept(latest, years, todayBd(call.now))
  if (kept) refuse(kept)
}

/** Why a paper of that day may not be deleted yet. */
export function stillKept(since: string, years: number, today: string) {
  const until = years ? addDays(since, Math.ceil(years * 365.25)) : ''
  return until > today
    ? `The law wants this kept for ${years} years, until ${shortDate(until)}. Archive it instead.`
    : undefined
}

/** As it was each time somebody changed it, from when it left To sort: no other type or date makes it a paper that may go. */
function everFiled(call: ChangeCall, id: string) {
  let document = {} as Document
  let wasFiled = false
  return call
    .records(Documents)
    .past(id)
    .flatMap(({ changes }) => {
      const changed = Object.entries(changes).map(([field, [, after]]) => [field, after])
      document = { ...document, ...Object.fromEntries(changed) }
      // earlier builds didn't note what was put away straight from there
      wasFiled ||= !['review', 'archived'].includes(document.status)
      return !wasFiled || document.status === 'review' || document.neverFiled ? [] : [document]
    })
}
