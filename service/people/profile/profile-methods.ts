/*
 * Declares the profile calls of People: for each one a title, who may make it, how its arguments
 * are checked and the function that answers. The role under `may` is only the first gate. What a
 * caller may see or change of one particular person is settled further in, by scope, in profileOf,
 * updatePerson and the picture functions. Updating and renaming both answer with a freshly read
 * profile, so the caller gets the values as they were kept.
 */
import { z } from 'zod'
import type { ProfileMethods } from '../../../model/people/methods'
import { IDENTITY_FIELDS } from '../../../model/people/profile-fields'
import { as, flag, optional, PAGE, person, reason, text } from '../../kernel/arguments'
import { MB, PICTURES, receiveFile } from '../../kernel/files/receive-file'
import { change, type MethodsOf, read } from '../../kernel/method'
import { confidants } from '../confidants'
import { checkIsNotOneself } from '../deciding'
import { directory, faces, peopleBoot } from '../directory'
import { listDisclosures, logDisclosure } from '../disclosures'
import { inviteAtNewAddress } from '../joining/invite'
import { lockedFile, unsealed } from '../locked-file'
import { checkNamesake } from '../namesakes'
import { People } from '../people'
import { personOrMe } from '../person-or-me'
import { LONGEST_NAME, tidyName } from '../tidy-name'
import { changePhoto, chooseFigure } from './pictures'
import { needKnown, profileOf } from './profile'
import { PROFILE_CHANGES, updatePerson } from './update-person'

/**
 * Two digits are required: 'variant01' passes and 'variant1' doesn't. The empty string passes as
 * well, through the empty last choice of the pattern.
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

export const profileMethods: MethodsOf<ProfileMethods> = {
  'people.boot': read({
    title: 'Open People',
    may: { area: 'people', role: 'member' },
    takes: [],
    run: peopleBoot,
  }),
  'people.dir': read({
    title: 'See who works here',
    may: { area: 'people', role: 'member' },
    takes: [],
    run: directory,
  }),
  'people.confidants': read({
    title: 'See whom to turn to',
    may: 'member',
    takes: [],
    run: confidants,
  }),
  'people.faces': read({
    title: 'Show faces beside names',
    may: 'member',
    takes: [],
    run: call => ({ people: faces(call) }),
  }),
  'people.get': read({
    title: "Open somebody's profile",
    may: { area: 'people', role: 'member' },
    takes: [personOrMe],
    run: (call, id = '') => profileOf(call, id),
  }),
  'people.update': change({
    title: "Change somebody's details",
    may: { area: 'people', role: 'member' },
    takes: [personOrMe, as('changes', PROFILE_CHANGES)],
    // updatePerson throws when it refuses, so an invitation goes out only after the new address
    // has been accepted. An empty address counts as no address here and invites nobody.
    run(call, id, changes) {
      updatePerson(call, id, changes)
      if (changes.email) inviteAtNewAddress(call, id)
      return profileOf(call, id)
    },
  }),
  'people.rename': change({
    title: 'Rename somebody everywhere',
    may: { area: 'people', role: 'admin' },
    takes: [person('person'), text('name'), optional(flag('meant'))],
    run(call, id, name, isMeant) {
      // Each of these three checks can refuse, so they stand before the change. `of: id` tells the
      // namesake check whose name is being replaced, and isMeant lets a colleague's exact name
      // through.
      const { isForgotten } = needKnown(call, id)
      checkIsNotOneself(call, id)
      checkNamesake(call, name, { isMeant, of: id })
      // Giving a name to somebody marked as forgotten also lifts that mark and notes the moment in
      // namedSince; for anybody else neither field is touched.
      call.records(People).change(id, {
        name: tidyName(name, LONGEST_NAME),
        ...(isForgotten && { isForgotten: undefined, namedSince: call.now.toISOString() }),
      })
      return profileOf(call, id)
    },
  }),
  'people.reveal': read({
    title: 'Show a sealed detail',
    may: { area: 'people', role: 'admin' },
    takes: [person('person'), as('field', z.enum(IDENTITY_FIELDS.map(({ key }) => key))), reason('reason')],
    run: (call, id, key) => ({ value: unsealed(call, lockedFile(call, id)[key]) }),
    // Leaves the trace that people.disclosures lists: which field was opened, and why. With
    // markViewAs it is left even when the caller is looking on as somebody else.
    mark: (call, id, key, why) => logDisclosure(call, id, key, why),
    markViewAs: true,
  }),
  'people.disclosures': read({
    title: 'See who opened sealed details',
    may: { area: 'people', role: 'admin' },
    takes: [person('person'), as('asked', z.object(PAGE))],
    run: listDisclosures,
  }),
  'people.avatar': change({
    title: "Choose somebody's character",
    may: { area: 'people', role: 'member' },
    takes: [personOrMe, optional(as('figure', FIGURE))],
    run: chooseFigure,
  }),
  'people.upload': change({
    title: "Change somebody's photo",
    may: { area: 'people', role: 'member' },
    takes: [
      personOrMe,
      as('kind', z.literal('photo')),
      text('name', 300),
      as('file', z.string()),
      text('type', 100),
    ],
    // Skips the person and the kind, and takes the file in with a limit of 5 MB and only the kinds
    // in PICTURES. The result reaches `run` as call.prepared, which is why `run` ignores the raw
    // arguments.
    prepare: (call, [, , name, b64, mime]) =>
      receiveFile(call, { name, b64, mime }, { types: PICTURES, most: 5 * MB }),
    run: (call, id) => changePhoto(call, id, call.prepared),
  }),
}
