/*
 * Sets a person's place, such as their home, either at once or as a request that somebody else
 * answers. A direct change goes from setPlace straight to savePlace; otherwise a waiting wish is
 * stored, its approvers are told, and decidePlace marks it approved or declined. An approved wish
 * reaches PersonPlaces only once placeApproved runs, so undoPlace and withdrawPlace deal with the
 * wish and leave the saved place alone. The wish's status is what these steps share: it decides
 * who may still answer, undo or withdraw.
 */
import { areaAt } from '../../../model/time/areas'
import { distanceMetres } from '../../../model/time/judge-where'
import type { PlaceChange, PlaceKind } from '../../../model/time/places'
import type { LocationFix, Spot } from '../../../model/time/where'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import {
  afterApproval,
  carryOut,
  checkDecision,
  everyone,
  quietTime,
  undoApproval,
  withRole,
} from '../../people'
import { managersOf } from '../leave/approvers'
import { timeSettings } from '../settings'
import { needsApproval, placeOf } from './own-places'
import { type PersonPlace, PersonPlaces, type PlaceWish, PlaceWishes } from './place-records'

/** Metres a fix may be off and still say which building it is. */
const ROUGHEST = 200
/**
 * Counted in characters: "new" is refused, "move" is enough.
 */
const REASON_LENGTH = 4

interface NewPlace {
  kind: PlaceKind
  spot: Spot | LocationFix
  src: 'here' | 'map'
  reason: string
}

/** Sets one of the caller's places, or asks for it. Says whether it counts already. */
export function setPlace(call: ChangeCall, { kind, spot, src, reason }: NewPlace) {
  const personId = call.me.id
  const office = kind === 'home' && src === 'here' && officeAt(call, spot)
  if (office)
    refuse(`You are at ${office.name} now. Set your home once you are there, or find it on the map.`)
  if (!everyone(call).byId.has(personId)) refuse('Only people of the company have places.', 'forbidden')
  const place = {
    personId,
    kind,
    src,
    lat: spot.lat,
    lng: spot.lng,
    place: areaAt(spot),
    ...accuracyOf(spot, src),
  }
  // Read before anything is saved, as a wish keeps the old spot in `from` for whoever compares the
  // two.
  const old = placeOf(call, personId, kind)
  const isDirect = !needsApproval(call, kind)
  if (!isDirect && reason.length < REASON_LENGTH)
    refuse(`Say in a few words why ${old ? 'it changes' : 'you work there'}.`)

  // Has to come before the new wish is added, or that one would be withdrawn as well. It also runs
  // for a direct change, so an older wish can't be approved later and overwrite it.
  withdrawWaiting(call, { personId, kind })
  if (isDirect) savePlace(call, place)
  else
    askForPlace(call, {
      ...place,
      from: old ? { lat: old.lat, lng: old.lng, place: old.place } : null,
      reason,
      status: 'waiting',
      askedAt: call.now.toISOString(),
      decidedBy: '',
      note: '',
    })
  return isDirect
}

/** Who sets it with one tap at their first check-in is mostly still at the gate; whoever lives there says so on the map. */
const officeAt = (call: ReadCall, spot: Spot) =>
  timeSettings(call).offices.find(office => distanceMetres(spot, office) <= office.radius)

/**
 * A spot picked on the map has no accuracy to keep. For "here" the fix must carry one, and exactly
 * 200 m still passes; anything above is refused, so no place is saved from it.
 */
function accuracyOf(spot: Spot | LocationFix, src: 'here' | 'map') {
  if (src === 'map') return {}
  const acc = 'acc' in spot ? spot.acc : refuse('Where you stand is missing.')
  return acc <= ROUGHEST
    ? { acc }
    : refuse(
        `Your location is only accurate to ${Math.round(acc)} m here. Pick the place on the map instead.`,
      )
}

/**
 * The fields are picked one by one because a whole wish is passed in too: its id would otherwise
 * replace the id of the old place, and its status and reason would come along. `acc` is named even
 * when undefined, so that a place from the map overwrites the accuracy of an earlier fix.
 */
function savePlace(call: ChangeCall, { personId, kind, lat, lng, place, acc, src }: PersonPlace) {
  const now = { personId, kind, lat, lng, place, acc, src }
  const old = placeOf(call, personId, kind)
  if (old) call.records(PersonPlaces).save({ ...old, ...now })
  else call.records(PersonPlaces).add(now)
}

function askForPlace(call: ChangeCall, wish: PlaceWish) {
  tellApprovers(call, call.records(PlaceWishes).add(wish), placeApproversOf(call, wish.personId))
}

/** Owners have heard of what waits already. */
export function tellNewManagers(call: ChangeCall, personId: string, before: string[]) {
  // `before` are those who could answer until now; only approvers who are neither among them nor
  // owners hear of the waiting wishes.
  const heard = [...withRole(call, 'owner'), ...before]
  const managers = placeApproversOf(call, personId).filter(id => !heard.includes(id))
  for (const wish of call.records(PlaceWishes).find({ personId, status: 'waiting' }))
    tellApprovers(call, wish, managers)
}

/**
 * `from` is null for a first place, which turns "change" into "set". The button carries the wish's
 * id and an empty note, which decidePlace accepts for an approval only.
 */
const tellApprovers = (call: ChangeCall, { id, personId, from, kind }: Rec<PlaceWish>, to: string[]) =>
  notify(call, {
    to,
    kind: 'time',
    event: 'place.asked',
    text: `${everyone(call).nameOf(personId)} asks to ${from ? 'change' : 'set'} their ${kind} location.`,
    link: 'time.approvals',
    buttons: { approve: ['time.home.decide', id, 'approve', ''] },
  })

/**
 * Who may answer is worked out at the time of the decision, so somebody who became a manager after
 * the request can answer it too. A note is required just for declining.
 */
export function decidePlace(call: ChangeCall, id: string, isApproved: boolean, note: string, undo?: boolean) {
  const before = call.records(PlaceWishes).need(id)
  const able = placeApproversOf(call, before.personId)
  const { by } = checkDecision(call, before, { waits: before.status === 'waiting', able })
  const wishes = call.records(PlaceWishes)
  if (isApproved) {
    // The wish is marked approved here, but the place isn't written yet: that is left to
    // placeApproved, which carryOut is given together with the changed wish.
    const quietUntil = quietTime(call, undo)
    const wish = wishes.change(id, { status: 'approved', note, decidedBy: by, quietUntil })
    return carryOut(call, placeApproved, wish)
  }
  if (!note) refuse('Say why, so they know.')
  tellAsker(call, wishes.change(id, { status: 'declined', note, decidedBy: by }), `declined: ${note}`)
  return { undoSeconds: 0 }
}

/**
 * Looks the wish up again by its id and copies its spot into the person's places, then tells them.
 * Judgements of punches use the old place until this has run.
 */
export const placeApproved = afterApproval('time.place.approved', (call, id) => {
  const wish = call.records(PlaceWishes).need(id)
  savePlace(call, wish)
  tellAsker(call, wish, 'approved.')
})

/**
 * Puts the wish back to waiting with the answer cleared, so that decidePlace can take it again. No
 * earlier place needs restoring, as approving alone doesn't write one.
 */
export function undoPlace(call: ChangeCall, id: string) {
  const wish = call.records(PlaceWishes).need(id)
  undoApproval(call, placeApproved, wish, {
    isApproved: wish.status === 'approved',
    late: 'They have been told already. Ask them to set it again.',
  })
  call.records(PlaceWishes).change(id, { status: 'waiting', note: '', decidedBy: '', quietUntil: '' })
}

const tellAsker = (call: ChangeCall, { personId, kind }: PlaceWish, outcome: string) =>
  notify(call, {
    to: personId,
    kind: 'time',
    event: 'place.answered',
    text: `Your new ${kind} location is ${outcome}`,
    link: 'time.home',
  })

export function withdrawPlace(call: ChangeCall, id: string) {
  const { personId, status } = call.records(PlaceWishes).need(id)
  if (personId !== call.me.id) refuse('This is not your request.', 'forbidden')
  // A waiting wish can be withdrawn right away. Any other one only if its placeApproved could
  // still be called off, as with an approval that hasn't been carried out; the `&&` keeps forget
  // from being called for a waiting one.
  if (status !== 'waiting' && !call.forget(placeApproved, id))
    refuse('This change has been answered or withdrawn already.')
  call.records(PlaceWishes).change(id, { status: 'withdrawn' })
}

/** Changes of somebody's places that nobody needs to answer any more. */
export function withdrawWaiting(call: ChangeCall, whose: { personId: string; kind?: PlaceKind }) {
  // Without a kind, waiting wishes for all the person's places are withdrawn.
  for (const { id } of call.records(PlaceWishes).find({ ...whose, status: 'waiting' }))
    call.records(PlaceWishes).change(id, { status: 'withdrawn' })
}

/** What whoever answers it sees of a change. */
export function placeChangeView(call: ReadCall, wish: Rec<PlaceWish>): PlaceChange {
  const { id, personId, kind, lat, lng, place, acc, src, reason, from } = wish
  // Stays null for a first place, so that it can be told from a move of 0 m.
  const movedM = from && Math.round(distanceMetres(from, wish))
  return { id, name: everyone(call).nameOf(personId), kind, lat, lng, place, acc, src, reason, movedM, from }
}

/** Owners, and where the company says so the person's managers; nobody answers for themselves. */
function placeApproversOf(call: ReadCall, personId: string) {
  const managers =
    timeSettings(call).homeApprovers === 'managers' ? managersOf(call, personId, 'time.home.decide') : []
  // An owner may also be the person's manager, and the Set keeps them from being told twice. A
  // sole owner asking for themselves leaves this empty unless managers answer too.
  return [...new Set([...withRole(call, 'owner'), ...managers])].filter(id => id !== personId)
}
