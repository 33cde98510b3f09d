/*
 * Joins the profile and payout RPC methods to the functions that do the work. Each entry states
 * who may call it and how its arguments are checked, and `run` gets the checked values. The `may`
 * level is only the first bar: for payouts, the functions called decide by who is paid, who asked
 * and who took earlier steps. Methods that change something mostly answer with the profile or the
 * payout list read afresh, so the caller sees the state after the change.
 */
import { z } from 'zod'
import type { ProfileMethods } from '../../model/people/methods'
import type { PayoutAccount } from '../../model/people/payout'
import { IDENTITY_FIELDS } from '../../model/people/profile-fields'
import { type Argument, as, id, optional, person, reason, text } from '../kernel/arguments'
import { MB, PICTURES, receiveFile } from '../kernel/files/receive-file'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { refuse } from '../kernel/refusal'
import { directory, faces, peopleBoot } from './directory'
import { logDisclosure } from './disclosures'
import { inviteAtNewAddress } from './joining/invite'
import { lockedFile, unsealed } from './locked-file'
import {
  approvePayoutChange,
  cancelPayoutChange,
  payoutChanges,
  requestPayoutChange,
  verifyPayoutChange,
} from './payouts'
import { People } from './people'
import { changePhoto, chooseFigure } from './pictures'
import { profileOf } from './profile'
import { LONGEST_NAME, tidyName } from './tidy-name'
import { PROFILE_CHANGES, updatePerson } from './update-person'

/** Somebody by id; an empty one is the caller. */
const personOrMe: Argument<string> = {
  name: 'person',
  // Without a call there is no caller to fall back on, so an empty value then goes through the
  // ordinary person check.
  check: (value, call) => (value || !call ? person('person').check(value, call) : call.me.id),
}

/**
 * Two digits are required: `variant07` passes, `variant7` doesn't. An empty string is accepted
 * too, besides leaving the part out.
 */
const variant = z
  .string()
  .regex(/^(variant\d\d|hat|)$/)
  .optional()
const FIGURE = z.object({
  hair: variant,
  beard: variant,
  glasses: variant,
  body: variant,
  eyes: variant,
  brows: variant,
  lips: variant,
  nose: variant,
  bg: z
    .string()
    .regex(/^[0-9a-f]{6}$/)
    .optional(),
  use: z.enum(['figure', 'photo']).optional(),
})

/**
 * A field left out becomes an empty string, so a wallet can be sent without its bank fields.
 */
const typed = z.string().trim().max(200).default('')
/**
 * Only spaces and dashes are dropped: `01712-345678` becomes `01712345678`, while `12a` keeps its
 * letter for `payoutProblem` to refuse.
 */
const digits = typed.transform(text => text.replaceAll(/[\s-]/g, ''))
const PAYOUT_ACCOUNT = z.object({
  method: z.enum(['mfs', 'bank']),
  mfsProvider: typed,
  mfsNumber: digits,
  bank: typed,
  branch: typed,
  routing: digits,
  accountNumber: digits,
  accountName: typed,
}) satisfies z.ZodType<PayoutAccount>

export const profileMethods: MethodsOf<ProfileMethods> = {
  'people.boot': read({
    title: 'Open People',
    area: 'people',
    may: 'member',
    takes: [],
    run: peopleBoot,
  }),
  'people.dir': read({
    title: 'See who works here',
    area: 'people',
    may: 'member',
    takes: [],
    run: directory,
  }),
  'people.faces': read({
    title: 'Show faces beside names',
    may: 'member',
    takes: [],
    run: call => ({ people: faces(call) }),
  }),
  'people.get': read({
    title: "Open somebody's profile",
    area: 'people',
    may: 'member',
    takes: [personOrMe],
    run: (call, id = '') => profileOf(call, id),
  }),
  'people.update': change({
    title: "Change somebody's details",
    area: 'people',
    may: 'member',
    takes: [personOrMe, as('changes', PROFILE_CHANGES)],
    // The invitation follows the update, when the new address is already stored. Without an email
    // among the changes none is sent.
    run(call, id, changes) {
      updatePerson(call, id, changes)
      if (changes.email) inviteAtNewAddress(call, id)
      return profileOf(call, id)
    },
  }),
  'people.rename': change({
    title: 'Rename somebody everywhere',
    area: 'people',
    may: 'admin',
    takes: [person('person'), text('name')],
    // Writes the record directly and not through `updatePerson`, so the name has to be tidied
    // here.
    run(call, id, name) {
      call.records(People).change(id, { name: tidyName(name, LONGEST_NAME) })
      return profileOf(call, id)
    },
  }),
  'people.reveal': read({
    title: 'Show a sealed detail',
    area: 'people',
    may: 'admin',
    takes: [person('person'), as('field', z.enum(IDENTITY_FIELDS.map(({ key }) => key))), reason('reason')],
    // `key` can only be one of `IDENTITY_FIELDS`, and just that one detail is unsealed.
    run: (call, id, key) => ({ value: unsealed(call, lockedFile(call, id)[key]) }),
    // Leaves a record of who was looked up, which field and the reason given, although the method
    // itself is a read.
    mark: (call, id, key, why) => logDisclosure(call, id, key, why),
    markViewAs: true,
  }),
  'people.avatar': change({
    title: "Choose somebody's character",
    area: 'people',
    may: 'member',
    takes: [personOrMe, optional(as('figure', FIGURE))],
    run: chooseFigure,
  }),
  'people.upload': change({
    title: "Change somebody's photo",
    area: 'people',
    may: 'member',
    takes: [
      personOrMe,
      as('kind', z.literal('photo')),
      text('name', 300),
      as('file', z.string()),
      text('type', 100),
    ],
    // Skips the person and the kind, and takes in the picture, at most 5 MB, before `run` finds it
    // in `call.prepared`.
    prepare: (call, [, , name, b64, mime]) =>
      receiveFile(call, { name, b64, mime }, { types: PICTURES, most: 5 * MB }),
    run: (call, id) => changePhoto(call, id, call.prepared),
  }),

  'people.payouts': read({
    title: 'See payout account changes',
    area: 'people',
    may: 'member',
    takes: [],
    run: payoutChanges,
  }),
  'people.payout.request': change({
    title: 'Ask to be paid into another account',
    area: 'people',
    may: 'member',
    takes: [personOrMe, as('account', PAYOUT_ACCOUNT)],
    // The list is read after the request is stored, so it includes the new change. Callers who
    // aren't People admins get only their own.
    run(call, id, account) {
      requestPayoutChange(call, id, account)
      return payoutChanges(call)
    },
  }),
  'people.payout.verify': change({
    title: 'Check a payout account by phone',
    area: 'people',
    may: 'admin',
    takes: [id('request'), text('note', 1000)],
    // The note is kept with the change as `verifyNote`, so an empty one is refused before anything
    // is written.
    run(call, id, note) {
      if (!note) refuse('Say how you checked it.')
      verifyPayoutChange(call, id, note)
      return payoutChanges(call)
    },
  }),
  'people.payout.approve': danger({
    title: 'Approve a payout account',
    may: 'owner',
    takes: [id('request')],
    // Being an owner isn't enough: the change must have been checked, and an owner who took an
    // earlier step is refused while somebody else could approve.
    run(call, id) {
      approvePayoutChange(call, id)
      return payoutChanges(call)
    },
  }),
  'people.payout.cancel': change({
    title: 'Stop a payout account change',
    area: 'people',
    may: 'member',
    takes: [id('request'), text('reason', 1000)],
    // Open to members because people may stop their own change. `cancelPayoutChange` draws the
    // finer line, and the reason is sent to whoever is paid.
    run(call, id, reason) {
      if (!reason) refuse('Say why.')
      cancelPayoutChange(call, id, reason)
      return payoutChanges(call)
    },
  }),
}
