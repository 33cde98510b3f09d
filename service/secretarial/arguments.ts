/*
 * Describes with zod what the secretarial part accepts from outside: people, bank accounts,
 * settings, offices, holdings, papers and mails. Small pieces such as ID, line and count set the
 * common limits, and the larger shapes are built of them. Where a shape says satisfies, the
 * compiler holds it to the model's type, so the two cannot drift apart unnoticed.
 */
import { z } from 'zod'
import { type BookPerson, type BookSettings, OFFICE_ROLE_ORDER } from '../../model/secretarial/book'
import { FOLDER_SECTIONS } from '../../model/secretarial/folder'
import type { OpeningHolding } from '../../model/secretarial/methods'
import { as, DAY, DAY_OR_NONE, EMAIL, mailedLine } from '../kernel/arguments'

const ID = z.string().max(80)
/**
 * Trims before it measures, so spaces around a text don't count. An empty one passes unless min is
 * added.
 */
const line = (longest: number) => z.string().trim().max(longest)
const count = z.number().int().min(0).max(1e12)
/** In taka; larger ones would lose their poisha. */
const taka = z.number().min(0).max(1e12)

/**
 * One shape for new and known people: a new one has no id. The name needs two characters after
 * trimming, and an email may be left empty.
 */
export const PERSON = z.object({
  id: ID.optional(),
  kind: z.enum(['person', 'company']).optional(),
  personId: ID.optional(),
  name: line(160).min(2, 'Write their full name.'),
  relation: z.enum(['', 'son of', 'daughter of', 'wife of']).optional(),
  father: line(160).optional(),
  rep: line(160).optional(),
  address: line(1000).optional(),
  nationality: line(60).optional(),
  occupation: line(120).optional(),
  email: z.union([z.literal(''), EMAIL]).optional(),
  phone: line(40).optional(),
  otherDirs: line(600).optional(),
  rev: count.optional(),
}) satisfies z.ZodType<Omit<BookPerson, 'id'> & { id?: string | undefined }>

const BANK = z.object({
  // a new one comes without
  id: ID.default(''),
  bank: line(160).min(1),
  branch: line(160).default(''),
  type: line(80).default('current'),
  account: line(80).default(''),
  signatories: z.array(ID).max(100),
  mode: line(200).default(''),
  since: DAY_OR_NONE.default(''),
  closed: DAY_OR_NONE.default(''),
  rev: count.optional(),
})

/**
 * Any field may be left out, but partial reaches the top level alone: whoever sends lastNo has to
 * send all four numbers.
 */
export const SETTINGS = z
  .object({
    authorised: taka,
    nominal: taka,
    cls: line(80),
    circulation: z.enum(['', 'yes', 'no', 'unsure']),
    sigQuorum: count.max(100),
    boardQuorum: count.max(100),
    venue: line(500),
    seal: z.boolean(),
    banks: z.array(BANK).max(200),
    lastNo: z.object({ board: count, circular: count, agm: count, egm: count }),
    auditor: z.object({ firm: line(200), address: line(500), fee: line(80), since: DAY_OR_NONE }),
  })
  .partial() satisfies z.ZodType<Partial<BookSettings>>

export const OFFICE = z.object({ holderId: ID.min(1), role: z.enum(OFFICE_ROLE_ORDER), from: DAY_OR_NONE })

/**
 * At least one share, whereas the certificate number may be missing.
 */
export const HOLDING = z.object({
  holderId: ID.min(1),
  shares: count.min(1),
  on: DAY,
  certNo: count.optional(),
  from: count.optional(),
  subscriber: z.boolean(),
  money: z.enum(['due', 'received']),
}) satisfies z.ZodType<OpeningHolding>

export const section = as('section', z.enum(FOLDER_SECTIONS))

export const PAPER_CHANGE = z.object({ title: line(200).min(2), section: z.enum(FOLDER_SECTIONS), date: DAY })

export const recipients = as(
  'recipients',
  z
    .array(z.object({ name: mailedLine(160, 'name'), email: EMAIL }))
    .min(1, 'Choose who gets it.')
    .max(200),
)

/** Stands in a mail that leaves in our name, so each line is held to what may. */
export const message = as(
  'message',
  line(600).superRefine((text, issues) => {
    // The 600 characters hold for the whole text; each of its lines is then checked by itself.
    for (const one of text.split('\n')) {
      const checked = mailedLine(600, 'message').safeParse(one)
      for (const issue of checked.error?.issues ?? [])
        issues.addIssue({ code: 'custom', message: issue.message })
    }
  }),
)
