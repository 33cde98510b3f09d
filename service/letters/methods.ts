/*
 * Declares the methods for setting up and numbering letters, each with who may call it, what it
 * takes and what it runs. Arguments are described by the schemas at the top, which bound every
 * kind of text by length, so the functions behind them work on values of a known shape. Methods
 * that take a picture go through two steps: prepare reads it, and run stores the result it finds
 * in call.prepared. The module merges this table with those for sending and requests.
 */
import { z } from 'zod'
import { ASK_TYPES } from '../../model/letters/letter'
import { FIELD_KEY } from '../../model/letters/letter-doc'
import { MOST_DUE_LETTERS } from '../../model/letters/sending'
import type { LetterSetupMethods } from '../../model/letters/setup-methods'
import { as, flag, id, listOf, optional, text } from '../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { LETTER_DOC, LETTERHEAD_DESIGN, LETTERHEAD_USE, LONGEST_SUBJECT } from './arguments'
import { saveLogo } from './brand/company-on-paper'
import { letterheadDrift } from './brand/drift'
import { confirmLetterhead, saveDesign, setStrip } from './brand/letterheads'
import { LOGO, readPicture, SEAL, SIGNATURE, STRIP } from './brand/pictures'
import { setSeal } from './brand/seal'
import { removeSignatory, saveSignatory, saveSignature } from './brand/signatories'
import { letterAudience, letterLibrary } from './library'
import { seedReferences, takeReferences } from './numbers/references'
import { logPrivateValues, privateValues } from './private-values'
import { area } from './rights'
import { saveSettings } from './settings'
import { SHELVES } from './templates/built-in'
import { hideTemplate, resetTemplate, saveTemplate } from './templates/change-templates'
import { issuableTemplate, letterTemplate } from './templates/templates'

/**
 * Managers may write letters and take numbers, while templates, numbering, seal and letterhead are
 * for admins. Narrower limits, such as which template somebody may issue, are left to the
 * functions that run.
 */
const writers = { area, role: 'manager' } as const
const admins = { area, role: 'admin' } as const

/**
 * Capitals and digits only, and the empty string passes: 'NOC' fits, 'Noc' doesn't. Templates add
 * a minimum of one because their code stands in reference numbers, but the company's part of the
 * style may stay empty.
 */
const CODE = (longest: number) =>
  z
    .string()
    .regex(/^[A-Z\d]*$/)
    .max(longest)
/**
 * The anchors make the whole string a key; without them a text that merely contains one would
 * pass.
 */
const FIELD = z.string().regex(new RegExp(`^${FIELD_KEY}$`))
/**
 * Labels are trimmed before their length is checked, so one made of spaces counts as empty and is
 * refused.
 */
const ASK = z.object({
  key: FIELD,
  label: z.string().trim().min(1, 'Give every detail a name.').max(80),
  type: z.enum(Object.keys(ASK_TYPES) as (keyof typeof ASK_TYPES)[]),
  options: z.array(z.string().trim().min(1).max(200)).max(50).optional(),
  optional: z.boolean().optional(),
  def: z.string().max(500).optional(),
  hint: z.string().max(300).optional(),
})
/**
 * Key and version are optional because a new template has neither. An empty key is accepted too
 * and saves a copy, which is how somebody keeps a draft that came too late.
 */
const TEMPLATE = z.object({
  key: z.string().max(80).optional(),
  version: z.number().optional(),
  name: z.string().trim().min(1, 'Give the template a name.').max(80),
  grp: z.enum(SHELVES.map(({ id }) => id)),
  descr: z.string().trim().max(160),
  code: CODE(6).min(1, 'Give the template a code: it stands in reference numbers.'),
  subject: z.string().trim().max(LONGEST_SUBJECT),
  body: LETTER_DOC,
  asks: z.array(ASK).max(60),
  opts: z.object({
    addressed: z.boolean(),
    heading: z.string().trim().max(120),
    closing: z.string().trim().max(120),
    sign: z.enum(['', 'accept', 'receipt']),
    seal: z.boolean(),
    ack: z.boolean(),
    requestable: z.boolean(),
  }),
})
/**
 * Digits sets how wide the number is padded: 3 turns 1 into 001.
 */
const SETTINGS = z.object({
  refStyle: z.object({
    pattern: z.string().trim().max(80),
    co: CODE(12),
    digits: z.number().int().min(1).max(6),
  }),
  verify: z.boolean(),
})
const SIGNATORY = z.object({
  id: z.string().max(80).optional(),
  name: z.string().trim().min(1, 'Write the name of the signatory.').max(80),
  title: z.string().trim().max(80),
  defaultFor: z.array(z.string().max(80)).max(500),
})
const SLOT = z.enum(['header', 'footer'])
/** A picture travels as three arguments, of which its content says what it is. */
const PICTURE = [as('picture', z.string()), text('type', 200), text('name', 300)] as const

export const methods: MethodsOf<LetterSetupMethods> = {
  'docs.letters': read({
    may: writers,
    title: 'See the letters of the company',
    takes: [],
    run: letterLibrary,
  }),
  'docs.audience': read({
    may: writers,
    title: 'See whom you can write letters to',
    takes: [],
    run: letterAudience,
  }),
  'docs.private': read({
    may: writers,
    title: 'Put private details into a letter',
    takes: [id('template'), listOf(id('people'), MOST_DUE_LETTERS), optional(listOf(as('keys', FIELD), 60))],
    run: privateValues,
    mark: logPrivateValues,
    markViewAs: true,
  }),
  'docs.template.save': change({
    may: admins,
    title: 'Save a letter template',
    takes: [as('template', TEMPLATE)],
    run: saveTemplate,
  }),
  'docs.template.reset': danger({
    may: admins,
    title: 'Delete a letter template, or go back to its original wording',
    takes: [id('template')],
    run: resetTemplate,
  }),
  'docs.template.hide': change({
    may: admins,
    title: 'Hide a letter template',
    takes: [id('template'), flag('hidden')],
    run: hideTemplate,
  }),
  'docs.letters.settings': change({
    may: admins,
    title: 'Change how letters are numbered',
    takes: [as('settings', SETTINGS)],
    run: saveSettings,
  }),
  'docs.refs.take': change({
    may: writers,
    title: 'Take numbers for letters',
    takes: [id('template'), as('count', z.number().int().min(1).max(MOST_DUE_LETTERS))],
    // The template is settled first, so a caller who may not issue it is turned away before any
    // number is used up. The count has the same upper limit as the people in docs.private.
    run: (call, template, count) => {
      const { key, name, code } = issuableTemplate(call, template)
      return takeReferences(call, { template: key, name, code }, count)
    },
  }),
  'docs.refs.seed': change({
    may: admins,
    title: 'Carry on a numbering of letters',
    takes: [id('template'), as('next', z.number().int().min(1).max(999_999))],
    // Goes through letterTemplate and not issuableTemplate: setting where a numbering starts
    // issues nothing.
    run: (call, template, next) => seedReferences(call, letterTemplate(call, template), next),
  }),
  'docs.seal.save': change({
    may: admins,
    title: "Change the company's seal",
    takes: [...PICTURE],
    // Only the picture itself is passed on; the type and name that travel with it are not used.
    prepare: (call, [picture]) => readPicture(call, picture, SEAL),
    run: call => setSeal(call, call.prepared),
  }),
  'docs.seal.remove': change({
    may: admins,
    title: "Remove the company's seal",
    takes: [],
    // The same function saves and removes: called without a picture, it takes the seal away.
    run: call => setSeal(call),
  }),
  'docs.signatory.save': change({
    may: admins,
    title: 'Save who signs letters',
    takes: [as('signatory', SIGNATORY)],
    run: saveSignatory,
  }),
  'docs.signatory.image': change({
    may: admins,
    title: 'Save the signature of somebody who signs letters',
    takes: [id('signatory'), ...PICTURE],
    // The signatory's id comes first here, so the picture is the second argument, not the first.
    prepare: (call, [, picture]) => readPicture(call, picture, SIGNATURE),
    // Runs after prepare, with the finished picture in call.prepared and the id to attach it to.
    run: (call, signatory) => saveSignature(call, signatory, call.prepared),
  }),
  'docs.signatory.remove': danger({
    may: admins,
    title: 'Remove somebody who signs letters',
    takes: [id('signatory')],
    run: removeSignatory,
  }),
  'docs.letterhead.save': change({
    may: admins,
    title: 'Use a picture on the letterhead',
    takes: [as('slot', SLOT), ...PICTURE],
    prepare: (call, [, picture]) => readPicture(call, picture, STRIP),
    // The slot says whether the picture goes to the header or the footer, so each can be replaced
    // on its own.
    run: (call, slot) => setStrip(call, slot, call.prepared),
  }),
  'docs.letterhead.remove': change({
    may: admins,
    title: 'Take a picture off the letterhead',
    takes: [as('slot', SLOT)],
    // No third argument empties this slot, in the way setSeal does without a picture.
    run: (call, slot) => setStrip(call, slot),
  }),
  'docs.letterhead.design': change({
    may: admins,
    title: 'Design the letterhead',
    takes: [as('design', LETTERHEAD_DESIGN), as('use', LETTERHEAD_USE)],
    run: saveDesign,
  }),
  'docs.letterhead.ack': change({
    may: admins,
    title: 'Confirm that the letterhead is still right',
    takes: [],
    run: confirmLetterhead,
  }),
  'docs.letterhead.drift': read({
    may: writers,
    title: 'See what the letterhead says of the company that changed',
    takes: [],
    // Answers with an empty object when nothing has drifted, so the client can always read drift
    // from the result.
    run: call => {
      const drift = letterheadDrift(call)
      return drift ? { drift } : {}
    },
  }),
  'legacy:apiKxLogo': change({
    title: "Change the company's logo",
    may: 'owner',
    takes: [...PICTURE],
    // Read with the LOGO settings, where the seal, signatures and strips each use their own.
    // Unlike the other picture methods, this one is for the owner alone.
    prepare: (call, [picture]) => readPicture(call, picture, LOGO),
    run: call => saveLogo(call, call.prepared),
  }),
}
