/*
 * Takes a scheme from draft to published version, and on to being stopped or carried on, and tells
 * the people concerned. Published versions are added and never edited here: a change goes into the
 * one draft of the scheme, and publishing copies it into a version and clears it. Months are
 * compared as text like 2026-05, whose order is that of time. The messages depend on who is
 * covered in a month, so they are worked out after the records and switches have changed.
 */
import { laterOf, monthLater, monthYear } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { SchemeBody } from '../../../model/incentives/scheme'
import { isEmptyAudience } from '../../../model/incentives/words/audience-text'
import { schemeSummary } from '../../../model/incentives/words/rule-sentence'
import { joinNames } from '../../../model/names'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { dueMonth } from '../earn/due-month'
import { switchOnFor } from '../earners/eligibility'
import { lastApproved } from '../statements/approved-incentives'
import { factsFor, thisMonth } from '../statements/open-months'
import { checkDates, checkRules } from './check-body'
import { coveredBy } from './covered-by'
import { productPrices } from './product-prices'
import { needScheme, Schemes, type StoredScheme, Versions, versionIn } from './scheme-records'

/** A draft: nobody's pay changes until an owner publishes it. */
export function saveDraft(call: ChangeCall, id: string, body: SchemeBody, rev?: number) {
  if (!body.name) refuse('Give the scheme a name.')
  // The summary is made anew at each save, with the price list of that moment. Publishing uses it
  // as stored and doesn't refresh it.
  const draft = { ...body, summary: schemeSummary(body, productPrices(call)) }
  // An empty id stands for a new scheme, where there is no earlier rev to compare with.
  if (!id) return call.records(Schemes).add({ draft, retiredFrom: '' })
  return changeSeen(call, id, { draft }, rev)
}

export function discardDraft(call: ChangeCall, id: string) {
  // Without a version the draft is all that the scheme has; clearing it would leave no body for
  // the views to show.
  if (!needScheme(call, id).versions.length)
    refuse('This scheme was never published, so there is nothing to go back to. Delete it instead.')
  call.records(Schemes).change(id, { draft: null })
}

export function deleteScheme(call: ChangeCall, id: string) {
  if (needScheme(call, id).versions.length)
    refuse('This scheme was published, and statements name it. An owner can stop it instead.')
  call.records(Schemes).remove(id)
}

/** The draft becomes the next version; months before it keep their rules. */
export function publishScheme(
  call: ChangeCall,
  id: string,
  { from, note, rev, switchesOn }: { from: string; note: string; rev?: number; switchesOn?: boolean },
) {
  const scheme = needScheme(call, id)
  const { draft, versions, retiredFrom } = scheme
  if (!draft) return refuse('Nothing new to publish. Change a rule first.')
  if (retiredFrom) refuse('This scheme is stopped. Take back the stop first, then publish.')
  if (isEmptyAudience(draft.audience)) refuse('Choose who this is for.')
  if (!draft.parts.length) refuse('Add a rule first.')
  checkMonth(call, from, MOST_MONTHS_BACK)
  checkRules(draft)
  // Looks at the versions as they were before this one is added. Publishing from 2026-05 with a
  // one-off due in 2026-03 passes only if the rules in force in March hold that same part, due in
  // the same month.
  checkDates(draft, from, month => versionIn(scheme, month)?.data.parts ?? [])
  // What this version takes over from in its first month; undefined on a first publish, or if all
  // older versions start later. Then nobody can be left out.
  const before = versionIn(scheme, from)?.data
  // Versions come newest first, so the first one has the highest number: after 3 comes 4, and
  // after none comes 1.
  call.records(Versions).add({
    ...{ scheme: id, version: (versions[0]?.version ?? 0) + 1, from, note },
    ...{ by: call.me.id, at: call.now.toISOString(), data: draft },
  })
  // Clears the draft with the rev that the caller saw, so a draft that a colleague saved since
  // then is refused as stale.
  changeSeen(call, id, { draft: null }, rev)
  // Has to come before the lookups of who is covered: they pass over whoever is switched off, who
  // would then not be told.
  if (switchesOn) switchOnFor(call, draft, from)
  const what = versions.length ? 'has new rules from' : 'starts in'
  const hadBefore = paidBefore(call, id, draft)
  const told = new Set(coveredBy(call, draft.audience, from))
  // People are grouped by the sentence about bonuses they had already, so those with the same
  // wording share one notification.
  for (const [had, people] of groupBy([...told], hadBefore))
    tell(call, people, `“${draft.name}” ${what} ${monthYear(from)}. ${draft.summary}${had}`)
  // nobody is switched on for a month that is over
  const now = laterOf(from, thisMonth(call))
  const late = coveredBy(call, draft.audience, now).filter(person => !told.has(person))
  tell(call, late, `“${draft.name}” is for you from ${monthYear(now)}. ${draft.summary}`)
  if (before) tellLeftOut(call, before, draft, from)
}

/** Nobody waits for a one-off bonus that they had already, when its rule names another month. */
function paidBefore(call: ReadCall, scheme: string, { parts }: SchemeBody) {
  // The facts are fetched once for each bonus, not for each person; the function returned below
  // only looks them up.
  const bonuses = parts.flatMap(part =>
    part.kind === 'one_off'
      ? { label: part.label, had: factsFor(call, dueMonth(part)).gotBefore(scheme, part.id) }
      : [],
  )
  // Gives a sentence with a leading space, ready to follow the summary, or nothing for those who
  // had none of the bonuses.
  return (person: string) => {
    const had = bonuses.flatMap(one => (one.had.has(person) ? `“${one.label}”` : []))
    return had.length ? ` You got ${joinNames(had)} before: it comes only once.` : ''
  }
}

/** Also of what they earned by it in a month that isn't approved yet: else they would find out on pay day. */
function tellLeftOut(call: ChangeCall, before: SchemeBody, after: SchemeBody, from: string) {
  const stay = new Set(coveredBy(call, after.audience, from))
  // Only a start in this month or earlier can take away something already earned; for a later one
  // the addition is left out.
  const lost = from > thisMonth(call) ? '' : ', so anything you earned by it since then no longer counts'
  notify(call, {
    to: coveredBy(call, before.audience, from).filter(id => !stay.has(id)),
    ...{ kind: 'general', event: 'incentives.rules', link: 'incentives.home' },
    text: `“${before.name}” is no longer for you from ${monthYear(from)}${lost}`,
  })
}

export function stopScheme(call: ChangeCall, id: string, from: string) {
  const { versions, retiredFrom } = needScheme(call, id)
  const [newest] = versions
  if (!newest) return refuse('This scheme was never published. Delete the draft instead.')
  if (retiredFrom)
    refuse(`This scheme ends already: ${monthYear(retiredFrom)} is the first month without it.`, 'stale')
  // Unlike publishing, a stop can't reach back: this month is the earliest.
  checkMonth(call, from, 0)
  // The versions and any draft stay. The month given is already without the scheme, and months
  // before it keep their rules.
  call.records(Schemes).change(id, { retiredFrom: from })
  tellCovered(
    call,
    newest.data,
    from,
    `“${newest.data.name}” ends: ${monthYear(from)} is the first month without it`,
  )
}

export function carryOn(call: ChangeCall, id: string) {
  const scheme = needScheme(call, id)
  const [newest] = scheme.versions
  if (!scheme.retiredFrom || !newest) return refuse('This scheme isn’t stopped.', 'stale')
  // With no end month, the versions count again in the months since the stop as well.
  call.records(Schemes).change(id, { retiredFrom: '' })
  tellCovered(call, newest.data, thisMonth(call), `“${newest.data.name}” carries on`)
}

/** Nobody's work is overwritten, or published, by somebody who hasn't seen it. */
function changeSeen(call: ChangeCall, id: string, fields: Partial<StoredScheme>, rev?: number) {
  const schemes = call.records(Schemes)
  const now = schemes.need(id)
  // The other fields are kept as they are now. Without a rev from the caller the current one is
  // used, so nothing can be stale.
  return schemes.save({ ...now, ...fields, rev: rev ?? now.rev })
}

/** As the screens offer them. */
const MOST_MONTHS_BACK = 3
const MOST_MONTHS_AHEAD = 12

function checkMonth(call: ReadCall, from: string, monthsBack: number) {
  // Empty when no month is approved yet; each month sorts after that, so the check lets it
  // through.
  const last = lastApproved(call)?.month ?? ''
  if (from <= last)
    refuse(
      `${monthYear(last)} is approved and no longer changes. Choose ${monthYear(monthLater(last, 1))} or later.`,
    )
  const now = thisMonth(call)
  // Both ends are allowed. In 2026-05 a scheme can be published from 2026-02 to 2027-05, and
  // stopped from 2026-05 to 2027-05.
  if (from < monthLater(now, -monthsBack) || from > monthLater(now, MOST_MONTHS_AHEAD))
    refuse(
      `Choose a month from ${monthYear(monthLater(now, -monthsBack))} to ${monthYear(monthLater(now, MOST_MONTHS_AHEAD))}.`,
    )
}

const tellCovered = (call: ChangeCall, { audience }: SchemeBody, month: string, text: string) =>
  tell(call, coveredBy(call, audience, month), text)

const tell = (call: ChangeCall, to: string[], text: string) =>
  notify(call, { to, text, kind: 'general', event: 'incentives.rules', link: 'incentives.home' })
