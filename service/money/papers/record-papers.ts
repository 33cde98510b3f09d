/*
 * Shows, links and takes off the papers of Money's records. A record is named by one string of its
 * kind, a colon and its id; partsOf splits it, and the kind picks the entry of LINKED that does
 * the work for a month's statement, a ledger entry or an instrument. Taking a paper off has two
 * ways in: unlinkPaper also remembers the refusal, while takePaperOff removes the link and records
 * none.
 */
import { monthYear } from '../../../model/dates'
import { FOUNDER_KINDS } from '../../../model/money/founder'
import type { RecordLink, RecordPapers } from '../../../model/money/papers'
import { defaultProofKind, type Paper } from '../../../model/money/proof'
import { RECORDS_MONEY } from '../../../model/money/rights'
import { linkDocument, linkedTo, seenAmong, unlinkDocument } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import { everyone } from '../../people'
import { spanOf } from '../close/close-todo'
import { storeStatement, uncoverMonths } from '../close/evidence'
import { statusOf } from '../close/month-records'
import { partyNames } from '../contacts/parties'
import { attachProof, paperFrom, unlinkProof } from '../entries/proofs'
import { Journals } from '../ledger/ledger-records'
import { Instruments } from '../owners/founder-records'
import { missingFrom } from './missing-papers'
import { refuseLink } from './refused-links'

const MOST_SHOWN = 24

export function recordPapers(call: ReadCall, record: RecordLink): RecordPapers {
  const [kind, id] = partsOf(record)
  // an account has the statements of its months
  const link = kind === 'acc_place' ? `acc_month:${id}:` : record
  const ids = linkedTo(call, link, MOST_SHOWN)
  const { nameOf } = everyone(call)
  // Withdrawn papers are left out after the limit was applied, so fewer than 24 may show though
  // more are linked. can_link is false for an acc_place, whatever the rights, because LINKED has
  // no such kind: statements are linked to a month.
  return {
    items: seenAmong(call, ids)
      .filter(({ status }) => status !== 'withdrawn')
      .sort((one, other) => ids.indexOf(one.id) - ids.indexOf(other.id))
      .map(({ id, title, by }) => ({ id, title, by: nameOf(by) })),
    missing: missingFrom(call, record),
    can_link: kind in LINKED && hasRight(call, RECORDS_MONEY),
    in_documents: link,
  }
}

/** An entry keeps what its papers prove; other records are only named on theirs. */
const LINKED = {
  acc_month: {
    link(call: ChangeCall, id: string, paper: Paper, file: ReceivedFile | undefined) {
      storeStatement(call, monthIn(id), paper, file, {})
      return { already: false }
    },
    unlink(call: ChangeCall, id: string, document: string) {
      const { place, month } = monthIn(id)
      // Checked before anything is uncovered, so that a closed month keeps its evidence.
      if (statusOf(call, month) === 'closed') refuse(`${monthYear(month)} is closed.`, 'stale')
      uncoverMonths(call, place, spanOf(month), document)
    },
  },
  acc_journal: {
    link(call: ChangeCall, id: string, paper: Paper, file: ReceivedFile | undefined) {
      const { intent, dir } = call.records(Journals).need(id)
      // paper is spread last, so a kind that it brings along replaces the default taken from the
      // entry's intent and direction.
      const { already } = attachProof(call, id, { kind: defaultProofKind(intent, dir), ...paper }, file)
      return { already }
    },
    unlink: unlinkProof,
  },
  acc_instrument: {
    link(call: ChangeCall, id: string, paper: Paper, file: ReceivedFile | undefined) {
      const { kind, party } = call.records(Instruments).need(id)
      const title = `${FOUNDER_KINDS[kind].label} · ${partyNames(call)(party)}`
      const document = paperFrom(call, paper, file, { kind: 'agreement', title })
      // Looked up before linking, so the same document isn't linked twice; the caller learns of it
      // through already.
      const already = linkedTo(call, `acc_instrument:${id}`).includes(document)
      if (!already) linkDocument(call, document, { kind: 'acc_instrument', ref: id, label: title })
      return { already }
    },
    unlink: (call: ChangeCall, ref: string, document: string, why: string) =>
      unlinkDocument(call, document, { kind: 'acc_instrument', ref }, why),
  },
}

export function linkPaper(
  call: ChangeCall,
  record: RecordLink,
  paper: Paper,
  file: ReceivedFile | undefined,
) {
  const [kind, id] = partsOf(record)
  return linkedKind(kind).link(call, id, paper, file)
}

export function unlinkPaper(call: ChangeCall, record: RecordLink, document: string, why: string) {
  // nor is it suggested for it once more
  refuseLink(call, record, document)
  takePaperOff(call, record, document, why)
}

export function takePaperOff(call: ChangeCall, record: RecordLink, document: string, why: string) {
  const [kind, id] = partsOf(record)
  linkedKind(kind).unlink(call, id, document, why)
}

/**
 * Linking and unlinking both pass here, so a kind outside LINKED, such as acc_place, is refused
 * for either.
 */
const linkedKind = (kind: string) =>
  kind in LINKED ? LINKED[kind as keyof typeof LINKED] : refuse('Papers aren’t linked here.')

function monthIn(id: string) {
  const [place = '', month = ''] = id.split(':')
  return { place, month }
}

export function partsOf(record: RecordLink) {
  // Split at the first colon alone, because an id may hold more of them: "acc_month:p1:2026-11"
  // gives "acc_month" and "p1:2026-11", which monthIn then splits into place and month.
  const colon = record.indexOf(':')
  return [record.slice(0, colon), record.slice(colon + 1)] as const
}
