/*
 * Binds the remote calls for joining to the functions that carry them out, with a title, who may
 * call and the arguments taken. Calls under people. ask for a role in the people area, while those
 * under join. are opened by a joining link. The values in takes reach run in the same order, after
 * the call itself. Where a method has a prepare step, that works first, and run finds its result
 * in call.prepared.
 */
import { z } from 'zod'
import { SEND_BACK_TOPICS } from '../../../model/people/joining'
import type { JoiningMethods } from '../../../model/people/methods'
import { as, day, email, FILE_PART, flag, optional, person, text } from '../../kernel/arguments'
import { mailCode } from '../../kernel/codes'
import { linkTo } from '../../kernel/files/file-links'
import { MB, PICTURES, receiveFile } from '../../kernel/files/receive-file'
import { Files } from '../../kernel/files/stored-file'
import { addPart } from '../../kernel/files/uploads'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { releaseAddress } from '../address'
import { logDisclosure } from '../disclosures'
import { lockedFile } from '../locked-file'
import { approveJoiner, joiningPeople, sendBack } from './approve'
import { INVITATION, invite, sendInvitation } from './invite'
import { saveJoinStep } from './join-steps'
import { joinerOf, joinerRecord } from './joiner'
import { keepJoinPhoto, SIGNING, signAndSend } from './sign'

const mayJoin = { link: 'join' } as const
/**
 * First argument of the join methods. Their handlers leave it unused as _key, because the joiner
 * is found from the call. It still has to stay first in takes, or the later arguments would shift.
 */
const key = text('key', 100)

export const joiningMethods: MethodsOf<JoiningMethods> = {
  'people.invite': danger({
    title: 'Invite somebody to join',
    may: { area: 'people', role: 'manager' },
    takes: [as('invitation', INVITATION)],
    run: invite,
  }),
  'people.address.release': danger({
    title: 'Give the address of somebody who left to somebody else',
    may: { area: 'people', role: 'admin' },
    takes: [email('address')],
    run: releaseAddress,
  }),
  'people.resend': danger({
    title: 'Send a new invite link',
    may: { area: 'people', role: 'admin' },
    takes: [person('person')],
    run: sendInvitation,
  }),
  'people.joining': read({
    title: 'See who is joining',
    may: { area: 'people', role: 'manager' },
    takes: [],
    run: joiningPeople,
  }),
  'people.photo': read({
    title: "Look at a joiner's NID photos",
    may: { area: 'people', role: 'admin' },
    takes: [person('person'), as('side', z.enum(['nidFront', 'nidBack']))],
    // A side without a stored file gives an empty object instead of a refusal, so callers have to
    // cope with an answer that has no src.
    run(call, id, side) {
      const file = call.records(Files).get(lockedFile(call, id)[side] ?? '')
      return file ? { src: linkTo(call, file).url } : {}
    },
    // A look at an identity photo is written down with the reason for it. A side that holds no
    // file leaves no entry, as there was nothing to show.
    mark(call, id, side) {
      if (lockedFile(call, id)[side]) logDisclosure(call, id, side, 'Approving their details')
    },
    markViewAs: true,
  }),
  'people.approve': danger({
    title: "Approve a joiner's details",
    may: { area: 'people', role: 'admin' },
    takes: [person('person'), optional(as('revision seen', z.int())), optional(day('works here since'))],
    run: approveJoiner,
  }),
  'people.sendBack': danger({
    title: 'Ask a joiner to correct their details',
    may: { area: 'people', role: 'admin' },
    takes: [person('person'), as('topics', z.array(z.enum(SEND_BACK_TOPICS)).max(20)), text('note', 2000)],
    run: sendBack,
  }),

  'join.load': read({
    title: 'Open the joining steps',
    may: mayJoin,
    takes: [key],
    run: (call, _key) => joinerRecord(call),
  }),
  'join.save': change({
    title: 'Save a joining step',
    may: mayJoin,
    takes: [key, as('step', z.number().int()), as('answers', z.record(z.string(), z.unknown()))],
    // Saves first and reads the record afterwards, so the answer already holds what this step
    // changed.
    run(call, _key, step, answers) {
      saveJoinStep(call, step, answers)
      return joinerRecord(call)
    },
  }),
  'join.part': change({
    title: 'Send a part of a photo when joining',
    may: mayJoin,
    takes: [key, as('part', FILE_PART)],
    run: (call, _key, part) => ({ id: addPart(call, part) }),
  }),
  'join.upload': change({
    title: 'Add a photo when joining',
    may: mayJoin,
    takes: [
      key,
      as('kind', z.enum(['nidFront', 'nidBack', 'photo'])),
      text('name', 300),
      as('file', z.string()),
      text('type', 100),
    ],
    // Key and kind are skipped here: receiving the file needs its name, content and type. Pictures
    // of up to 5 MB are asked for.
    prepare: (call, [, , name, b64, mime]) =>
      receiveFile(call, { name, b64, mime }, { types: PICTURES, most: 5 * MB }),
    run: (call, _key, kind) => keepJoinPhoto(call, kind, call.prepared),
  }),
  'join.code': change({
    title: 'Get a code to sign with',
    may: mayJoin,
    takes: [key],
    // Purpose and address have to be the same that signAndSend hands to checkCode, or the mailed
    // code would not fit the signature.
    prepare: (call, _args) =>
      mailCode(call, {
        purpose: SIGNING,
        email: joinerOf(call).email,
        where: 'Type it to sign your agreement.',
      }),
    run: (call, _key) => ({ to: joinerOf(call).email }),
  }),
  'join.sign': change({
    title: 'Sign and send the joining details',
    may: mayJoin,
    takes: [key, text('name', 300), text('code', 20), flag('agreed')],
    run: (call, _key, name, code, agreed) => signAndSend(call, name, code, agreed),
  }),
}
