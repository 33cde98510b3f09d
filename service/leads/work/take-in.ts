import { shortDate, shortDay } from '../../../model/dates'
import { STAGES } from '../../../model/leads/journey'
import { isCancelled, isWonStage } from '../../../model/leads/lead'
import type { DuplicateLead, NewLead } from '../../../model/leads/methods'
import { atHour, intoCallingHours, nextTry, nextWorkday } from '../../../model/leads/rules'
import { bdPhoneDigits } from '../../../model/phone'
import { normText, upperFirst } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { longAway } from '../../time'
import { Leads, type StoredLead, withColumns } from '../leads'
import { salesDays } from '../prices/price-settings'
import { salesSetup } from '../setup/sales-setup'
import { checkWorksLeads, mayAssign, sellerNow } from '../sight'
import { checkMayWork, tellOwner } from './assign'
import { calledInNotices, changeLead, linkToLead, nowOf, tellHistory, tellSales } from './change-lead'
import { LABELS, sameAs } from './edit-lead'
import { handedOver } from './handed'
import { managersOfLeads, tellOfNewLeads } from './new-lead-mail'

/** What somebody asked, from wherever it comes. */
export interface Enquiry
  extends Pick<StoredLead, 'name' | 'phone' | 'email' | 'cameIn' | 'cameFrom'>,
    Partial<Pick<StoredLead, 'biz' | 'page' | 'website' | 'adForm' | 'profile' | 'notes' | 'owner'>> {}

/**
 * The one way in for enquiries. Whoever is known already is no second lead: one that was closed is called again, and the
 * seller of a customer hears that they asked. Only who had left as a customer begins anew.
 */
export function takeIn(call: ChangeCall, enquiry: Enquiry): { id: string; isNew: boolean } {
  const known = sameAs(call, enquiry)
  const isBack = known && isCancelled(known) && enquiry.cameIn.slice(0, 10) >= known.cancelledOn.slice(0, 10)
  if (!known || known.isErased || isBack) {
    const text = `A new lead came in${enquiry.cameFrom && `: ${enquiry.cameFrom}`}.`
    call.tell('channels.told', { kind: 'leads', text, link: 'leads.today' })
    const lead = addLead(call, isBack ? { ...enquiry, owner: sellerNow(call, known.owner) } : enquiry)
    if (isBack) {
      noteReturn(call, known, lead)
      tellAskedAgain(call, lead, lead.owner)
    }
    return { id: lead.id, isNew: true }
  }
  const { told, learnt } = newDetails(call, known, enquiry)
  const again = {
    what: 'Asked again',
    detail: [enquiry.cameFrom, enquiry.adForm, ...told, enquiry.notes].filter(Boolean).join(' · '),
  }
  const details = { ...learnt, profile: { ...known.profile, ...enquiry.profile } }
  // what was asked before we last spoke is answered
  const isNews = enquiry.cameIn.slice(0, 10) >= known.lastTouch
  const owner = sellerNow(call, known.owner)
  const isLeft = isNews && !known.closed && !owner && known.owner
  if (known.closed && !isWonStage(known) && isNews) {
    changeLead(
      call,
      known,
      {
        ...firstCallOf(call, nowOf(call)),
        ...details,
        owner,
        closed: false,
        lost: '',
        stage: STAGES.fresh,
        again: { at: nowOf(call), calls: known.callsMade },
        before: undefined,
      },
      [again],
    )
    if (!owner) tellOfNewLeads(call)
  } else if (isLeft) {
    changeLead(call, known, { ...details, owner }, [again, handedOver('', known.owner, '')])
    tellOfNewLeads(call)
  } else changeLead(call, known, details, [again])
  if (isNews) tellAskedAgain(call, known, owner)
  return { id: known.id, isNew: false }
}

/** Nobody writes from more; whoever makes up addresses would make each change of the lead slower. */
const MOST_KEYS = 20

/**
 * What somebody known writes of themselves now fills in what was missing. Where it differs, their history tells it, as
 * anybody can write in their name; they are known by it from then on.
 */
function newDetails(call: ReadCall, known: Rec<StoredLead>, enquiry: Enquiry) {
  const told: string[] = []
  const learnt: Partial<StoredLead> = {}
  const otherKeys = [...(known.otherKeys ?? [])]
  for (const field of ['phone', 'email', 'biz', 'page', 'website'] as const) {
    const said = enquiry[field] ?? ''
    const isContact = field === 'phone' || field === 'email'
    const keyOf = (text: string) => (field === 'phone' ? bdPhoneDigits(text) : text.trim().toLowerCase())
    const key = keyOf(said)
    if (!key || key === keyOf(known[field])) continue
    const isKnown = otherKeys.includes(key)
    told.push(`${isKnown ? upperFirst(LABELS[field]) : `New ${LABELS[field]}`}: ${said}`)
    // no two leads share one
    if (isKnown || (isContact && sameAs(call, { phone: '', email: '', [field]: said }, known.id))) continue
    if (!known[field]) learnt[field] = said
    else if (isContact && otherKeys.length < MOST_KEYS) otherKeys.push(key)
  }
  // it may be somebody else after all, who is to be called
  if (told.length && normText(enquiry.name) !== normText(known.name)) told.unshift(`Name: ${enquiry.name}`)
  return { told, learnt: { ...learnt, otherKeys } }
}

/** Their seller, and whoever runs sales while that one is on leave for long; of a customer whom nobody looks after, these alone. */
function tellAskedAgain(call: ChangeCall, lead: Rec<StoredLead>, owner: string) {
  const until = owner && longAway(call, [owner]).get(owner)
  const managers = until || (!owner && isWonStage(lead)) ? managersOfLeads(call).map(({ id }) => id) : []
  const why = until ? `. ${everyone(call).nameOf(owner)} is on leave until ${shortDay(until)}` : ''
  for (const to of new Set([...(owner ? [owner] : []), ...managers]))
    notify(call, {
      ...{ to, by: '', kind: 'leads', event: 'lead.again', link: linkToLead(lead.id) },
      text: `${calledInNotices(lead)} asked again${to === owner ? '' : why}`,
    })
}

/** The time for which they paid stays as it was, with its commission; each of the two leads tells of the other. */
function noteReturn(
  call: ChangeCall,
  { id, paidOn, cancelledOn, plan, cancelReason }: Rec<StoredLead>,
  lead: Rec<StoredLead>,
) {
  const [from, to] = [paidOn, cancelledOn].map(at => shortDate(at.slice(0, 10)))
  const detail = [`From ${from} to ${to}`, plan, cancelReason].filter(Boolean).join(' · ')
  tellHistory(call, lead.id, { what: 'Was a customer', detail })
  tellHistory(call, id, { what: 'Came back', detail: 'They are a new lead now' })
}

function addLead(call: ChangeCall, { owner = '', ...enquiry }: Enquiry) {
  const { cameIn, notes } = enquiry
  const lead = call.records(Leads).add(
    withColumns({
      ...{ biz: '', page: '', website: '', adForm: '', profile: {}, notes: '' },
      ...enquiry,
      ...firstCallOf(call, cameIn),
      ...{ owner, stage: STAGES.fresh, cstep: '', closed: false, lost: '' },
      ...{ linkSentAt: '', demoAt: '', demoStatus: '', callsMade: 0, lastOutcome: '' },
      ...{ account: '', paidOn: '', plan: '', sale: '', cancelledOn: '', cancelReason: '' },
      ...{ hasNotes: Boolean(notes), notedAt: notes ? cameIn : '', lastTouch: cameIn.slice(0, 10) },
      // these follow from the others
      ...{ cameOn: '', phoneKey: '', emailKey: '', closedAs: '', got: 0, firstCall: -1, isErased: false },
    }),
  )
  tellSales(call, [owner])
  call.tell('lead.added', { lead: lead.id, at: cameIn })
  if (!owner) tellOfNewLeads(call)
  return lead
}

function firstCallOf(call: ReadCall, cameIn: string) {
  const { rules } = salesSetup.get(call)
  const isWorkday = salesDays(call)
  const due =
    nextTry(rules, cameIn, 0, nowOf(call), isWorkday) ??
    intoCallingHours(atHour(nextWorkday(cameIn.slice(0, 10), isWorkday), rules.startHour), rules, isWorkday)
  return { doBy: due, followUp: '' }
}

/** Somebody a seller found: it is theirs, unless whoever hands out leads says otherwise. */
export function addByHand(
  call: ChangeCall,
  { name, phone, email = '', business = '', page = '', channel, note = '', owner }: NewLead,
): { id: string } | DuplicateLead {
  checkWorksLeads(call)
  const known = sameAs(call, { phone, email })
  const seen = known && call.seen(Leads).get(known.id)
  const isBack = seen && isCancelled(seen)
  if (known && !known.isErased && !isBack)
    return { duplicate: true, ...(seen && { id: seen.id, name: seen.name, owner: seen.owner }) }
  if (owner !== undefined && owner !== call.me.id && !mayAssign(call))
    refuse('Managers and assigners give leads to others.', 'forbidden')
  const isForOther = owner && owner !== call.me.id
  // whoever just came in is hot
  if (isForOther) checkMayWork(call, owner, true)
  const lead = addLead(call, {
    ...{ name, phone, email, biz: business, page, notes: note, owner: owner ?? call.me.id },
    ...{ cameIn: nowOf(call), cameFrom: `Self-found · ${channel}` },
  })
  if (isBack) noteReturn(call, seen, lead)
  tellHistory(call, lead.id, { what: 'Added', detail: channel })
  if (isForOther) tellOwner(call, owner, [lead.id])
  return { id: lead.id }
}
