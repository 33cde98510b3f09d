/*
 * Builds the page of one place with its entries, and the short list of accounts that the caller
 * holds personally. The page joins the place's totals and newest check with its ledger lines,
 * which are read in pages by date and matched to their journals. Entries that were undone, and
 * those that undid them, are dropped unless asked for, and their number is reported. The list of
 * held accounts goes by the caller's own id alone and compares the last confirmation with what the
 * books say now.
 */
import { todayBd } from '../../../model/dates'
import { accountLabel } from '../../../model/money/chart'
import { type HeldAccount, isCashBox, type PlaceDetail, type PlaceLine } from '../../../model/money/place'
import { FINANCE, RECORDS_MONEY } from '../../../model/money/rights'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { lineEvidence } from '../close/place-months'
import { partyNames } from '../contacts/parties'
import { countProofs } from '../entries/proofs'
import { placeOn, placeTotals } from '../ledger/balances'
import { type Journal, Journals, type Line, Lines } from '../ledger/ledger-records'
import { convertedOn } from '../owners/tranche-records'
import { consentOf, mayStoreStatements } from './own-account'
import { BalanceChecks, Places } from './place-records'
import { heldOn, lastChecks, seenPlace } from './seen-places'

/** One place with its entries, newest first. */
export function placeDetail(
  call: ReadCall,
  id: string,
  next: string | null,
  { changes }: { changes: boolean },
): PlaceDetail {
  const place = call.records(Places).need(id)
  const { nameOf } = everyone(call)
  const total = placeTotals(call).get(id)
  // Sorted down by day, the first one is the newest check, the same one that lastChecks would give
  // for this place.
  const check = call.records(BalanceChecks).first({ place: id }, { by: 'asOf', down: true })
  const seen = seenPlace(call, place, { total, check, nameOf })
  const { lines, next: more, hidden } = linesOf(call, id, next, changes)
  // The carried rate is what a unit of foreign money cost on average: a net of 1,220,000 over
  // 10,000 in the foreign currency gives "122.0000". It is left out when no foreign money is held,
  // which also avoids dividing by zero.
  return {
    place: {
      ...seen,
      converted_p: convertedOn(call, id, todayBd(call.now)).net,
      ...(total?.fc && place.currency !== 'BDT' && { carried_rate: (total.net / total.fc).toFixed(4) }),
      entries: total?.lines ?? 0,
      last_entry: total?.last ?? '',
    },
    can: {
      record: hasRight(call, RECORDS_MONEY),
      finance: hasRight(call, FINANCE),
      statement: hasRight(call, RECORDS_MONEY) && !isCashBox(place.kind) && mayStoreStatements(call, place),
    },
    consent: consentOf(place),
    holder: place.holder === call.me.id,
    warnings:
      place.kind === 'personal' && seen.balance_p > 0
        ? [`${seen.holder_name} should pass this money on to a company account.`]
        : [],
    ...{ lines, hidden, next: more },
  }
}

/** A page of entries; those that were changed or deleted only when asked for, with what undid them. */
function linesOf(call: ReadCall, place: string, after: string | null, changes: boolean) {
  const shown: PlaceLine[] = []
  // A null cursor starts at the newest line. The count of hidden lines covers only the pages read
  // in this call, not the whole place.
  let cursor = after ?? undefined
  let hidden = 0
  do {
    const page = call
      .records(Lines)
      .page({ where: { place }, by: 'date', down: true, ...(cursor && { after: cursor }) })
    const journals = journalsOf(call, page.items)
    // Both halves of a correction fall away, the reversed entry and its reversal. A line whose
    // journal isn't found counts as standing here, but placeLines leaves it out.
    const isStanding = (line: Line) => {
      const journal = journals.get(line.journal)
      return !journal?.reversedBy && !journal?.reverses
    }
    const standing = changes ? page.items : page.items.filter(isStanding)
    hidden += page.items.length - standing.length
    shown.push(...placeLines(call, standing, journals))
    // Reading goes on until something can be shown or the lines end. If all lines of the first
    // page were undone, they are added to hidden and the second page is read in the same call.
    cursor = page.next
    // a page of changes alone would look like the end
  } while (!shown.length && cursor)
  return { lines: shown, next: cursor, hidden }
}

/**
 * Several lines can belong to one journal, so the ids are made unique before the lookup.
 */
const journalsOf = (call: ReadCall, lines: Line[]) =>
  new Map(
    call
      .records(Journals)
      .find({ id: { in: [...new Set(lines.map(({ journal }) => journal))] } })
      .map(journal => [journal.id, journal]),
  )

/**
 * Proofs, names, evidence and the other lines are fetched once for the whole page, and each line
 * then only looks them up.
 */
function placeLines(call: ReadCall, lines: Line[], journals: Map<string, Rec<Journal>>): PlaceLine[] {
  const proofs = countProofs(call, [...journals.keys()])
  // These are all lines of the journals, in whatever place, and include the shown lines
  // themselves. A line never becomes its own counterpart, as its net times itself is not below
  // zero.
  const others = call.records(Lines).find({ journal: { in: [...journals.keys()] } })
  const placeNames = new Map(
    call
      .records(Places)
      .find()
      .map(({ id, name }) => [id, name]),
  )
  const nameOf = partyNames(call)
  const evidenceOf = lineEvidence(call, [...journals.keys()])
  return lines.flatMap((line): PlaceLine[] => {
    const journal = journals.get(line.journal)
    if (!journal) return []
    // opening balances reach several places at once, and a sale has its VAT beside it
    const [side] = others
      .filter(other => other.journal === line.journal && other.net * line.net < 0)
      .sort((one, next) => Math.abs(next.net) - Math.abs(one.net))
    // The side is the largest line of the opposite sign. For −11,500 paid against 10,000 of cost
    // and 1,500 of VAT it is the 10,000. It is called after its contact, else its place, else its
    // account, and stays empty if there is no opposite line.
    const other = side && (nameOf(side.party) || placeNames.get(side.place) || accountLabel(side.account))
    return [
      {
        ...{ journal_id: journal.id, no: journal.no, entry_date: line.date, amount_p: line.net },
        ...{ cur: line.cur, fc: line.fc, text: journal.text || journal.what, other: other ?? '' },
        attachments: proofs.get(journal.id) ?? 0,
        evidence: evidenceOf(journal.id, line.place),
        corrects: Boolean(journal.corrects),
        undone: Boolean(journal.reversedBy),
        reversal: Boolean(journal.reverses),
      },
    ]
  })
}

/** The caller's own accounts that company money passes through; this needs no access to Money. */
export function heldAccounts(call: ReadCall): HeldAccount[] {
  const totals = placeTotals(call)
  const checks = lastChecks(call)
  const { nameOf } = everyone(call)
  return call
    .records(Places)
    .find({ holder: call.me.id })
    .filter(({ closedOn }) => !closedOn)
    .map(place => {
      const { id, name, last4, currency } = place
      // Balances are given as of the last entry, or of today where the account has none yet.
      const day = totals.get(id)?.last ?? todayBd(call.now)
      // The converted part is still in the account but is no longer counted as money to pass on,
      // so it is taken off the balance.
      const [after, loan] = [placeOn(call, id, day), convertedOn(call, id, day)]
      const check = checks.get(id)
      // what came later on that day, they haven't confirmed
      const stands = check && check.balance === heldOn(call, { id, currency }, check.asOf)
      // With 500,000 in the books and 200,000 converted, the balance is 300,000 and
      // after_conversions_p is 500,000. Without conversions the latter is null. A confirmation
      // that no longer agrees with the books is given as null too.
      return {
        ...{ id, name, last4, day, consent: consentOf(place) },
        balance_p: poisha(after.net - loan.net),
        after_conversions_p: loan.net ? after.net : null,
        last_confirmed: stands ? { as_of: check.asOf, by_name: nameOf(check.by) } : null,
      }
    })
}
