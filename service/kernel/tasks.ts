import { announcementOn } from './announcement'
import { type Audience, answerInParts, asking, dataOf, type Prepared } from './answer-in-parts'
import { backUpNightly } from './backup'
import type { CallStart, SentCall } from './body'
import { ReadCall } from './call'
import { findCandidate, meetCandidate } from './candidates'
import { carryOver } from './carry-over'
import { answerCell } from './cell-door'
import { noteClientError } from './client-errors'
import { writeCounts } from './counts'
import { followFileLink } from './files/file-links'
import { sealOlderFiles } from './files/seal-older'
import { makeSmallCopy } from './files/small-copy'
import { beginJob, finishJob, prepareJob, runShortJobs } from './jobs'
import { jsonBytes } from './json-bytes'
import { linkOf, siteCallerOf } from './method'
import type { Office } from './office'
import { noteOutlines } from './outlines'
import { type Packed, pack, unpack } from './packed'
import type { Saved } from './perform'
import { findPrivateKey } from './private-keys'
import { showPublicPage } from './public-pages'
import { memberCaller, type Received, receive, refuseLink, siteCompany } from './receive'
import { refuse, refuseStranger } from './refusal'
import { noteRefusedBuilds } from './refused-builds'
import { isSessionInUse } from './sessions'
import { showSite } from './site-pages'
import { writeAnswer } from './write-answer'

/** What the main process asks of the crew; plain data goes in and out. */
export const tasks = {
  backUpNightly,
  bringUpToDate,
  carryOver,
  answerCall,
  answerCell,
  answerPrepared,
  savePrepared,
  answerInParts,
  writeAnswer,
  runShortJobs,
  beginJob,
  prepareJob,
  finishJob,
  readPeople,
  readAhead,
  openStream,
  areaVersions,
  announcement,
  admit,
  followFileLink,
  makeSmallCopy,
  sealOlderFiles,
  showPublicPage,
  showSite,
  noteClientError,
  noteOutlines,
  noteRefusedBuilds,
  writeCounts,
}

export type TaskName = keyof typeof tasks
export type TaskData<Name extends TaskName> = Parameters<(typeof tasks)[Name]>[1]
export type TaskResult<Name extends TaskName> = Awaited<ReturnType<(typeof tasks)[Name]>>

/** Answers whether there was anything to do. */
function bringUpToDate({ companies }: Office, { company }: { company: number }) {
  return companies.bringUpToDate(company)
}

/**
 * The answer as it goes on the line: to copy thousands of records from process to process takes longer than to write them,
 * and so does a long text.
 */
async function answerCall(office: Office, received: Received) {
  const { answer, ...reply } = await receive(office, received)
  return { ...reply, answer: jsonBytes(answer) }
}

/** Prepares a change here, and has it saved in the process where others of its company save. */
async function answerPrepared(office: Office, received: Received, { save, ask }: Required<Audience>) {
  const saveElsewhere = async (prepared: Prepared) =>
    dataOf<Saved | null>(await save(pack(prepared))) ?? undefined
  return answerCall(office, { ...received, save: saveElsewhere, ask: asking(ask) })
}

/** The second half of a change, in the process that saves. */
function savePrepared(office: Office, { packed, ...from }: Packed & Pick<Received, 'sender' | 'now'>) {
  const prepared = unpack<Prepared>({ packed })
  return answerCall(office, { ...from, envelope: prepared.rest, prepared })
}

/** Where a large company will save, before anybody does. */
async function readPeople(office: Office, { company: number, now }: { company: number; now: number }) {
  const company = office.companies.get(number)
  if (company) await office.modules.members.readAll(new ReadCall(company, office, new Date(now)))
}

/** For the pages of a large company, where they will be answered. */
function readAhead(
  office: Office,
  { company: number, module, now }: { company: number; module: string; now: number },
) {
  const company = office.companies.get(number)
  company?.db.snapshot(() => {
    const call = new ReadCall(company, office, new Date(now))
    const owner = office.modules.members.owner(call)
    const { readAhead } = office.modules.list.find(({ name }) => name === module) ?? {}
    if (owner) readAhead?.(call.inNameOf(owner))
  })
}

/** Refuses somebody we don't know, before a large body is taken in; answers whose company it is. */
async function admit(office: Office, { t, fn, key, isApp, now }: CallStart & { now: number }) {
  const method = office.modules.methods.get(fn)
  if (!method && fn !== 'legacy') refuse("The service doesn't know this yet.", 'unknown')
  if (method && method.kind !== 'outer' && siteCallerOf(method)) {
    const at = { office, now: new Date(now) }
    if (siteCallerOf(method) === 'candidate') {
      await meetCandidate(at, t)
      if (!findCandidate(at, t)) refuseStranger()
    }
    return siteCompany(office, key).number
  }
  const purpose = method && method.kind !== 'outer' && linkOf(method)
  if (!purpose) return openStream(office, { t, isApp, now }).company
  const company = office.companies.ofLink(key)
  if (!company || !findPrivateKey({ company, now: new Date(now) }, purpose, key))
    return refuseLink(office, new Date(now), purpose, key)
  return company.number
}

/** Whose live stream this is; under view-as it stays the owner's own. */
function openStream(office: Office, { now, ...whose }: Pick<SentCall, 't' | 'isApp'> & { now: number }) {
  const company = office.companies.ofToken(whose.t) ?? refuseStranger()
  const { session, person } = memberCaller(office, company, new Date(now), whose)
  return { company: company.number, session, person: person.id }
}

/** For a stream that has just opened; nothing where its session ended meanwhile. */
function areaVersions(office: Office, { company: number, session, now }: AskedVersions) {
  const company = office.companies.need(number)
  return isSessionInUse({ company, now: new Date(now) }, session) ? company.areaVersions() : undefined
}

/** What all open pages are to show. */
function announcement(office: Office, { now }: { now: number }) {
  return announcementOn({ office, now: new Date(now) }) ?? null
}

interface AskedVersions {
  company: number
  session: string
  now: number
}
