import { z } from 'zod'
import { latinDigits } from '../../model/bangla-digits'
import type { ServiceMessage } from '../../model/kernel/service-message'
import { LONGEST_PAGE, type PageAsked } from '../../model/page'
import { checkRichDoc } from '../../model/rich/check-rich-doc'
import type { RichDoc } from '../../model/rich/rich-doc'
import { isReason, leadsAway, withoutUnseen } from '../../model/words'
import type { ReadCall } from './call'
import { refuse } from './refusal'

/** Checks one argument at the door and names it in the refusal. */
export interface Argument<T> {
  name: string
  check(value: unknown, call?: ReadCall): T
  /** what it must look like, for tests that make some up */
  shape?: z.ZodType
}

/** Any shape that zod can tell. */
export function as<T>(name: string, shape: z.ZodType<T>): Argument<T> {
  return {
    name,
    shape,
    check(value) {
      const result = shape.safeParse(value ?? undefined)
      return result.success ? result.data : refuse(sentenceOf(name, result.error))
    },
  }
}

export const optional = <T>({ check, ...rest }: Argument<T>): Argument<T | undefined> => ({
  ...rest,
  check: (value, call) => (value === undefined || value === null ? undefined : check(value, call)),
})

export const orNull = <T>({ check, ...rest }: Argument<T>): Argument<T | null> => ({
  ...rest,
  check: (value, call) => (value === undefined || value === null ? null : check(value, call)),
})

export const listOf = <T>({ name, check }: Argument<T>, most = 5000): Argument<T[]> => ({
  name,
  check: (value, call) =>
    as(name, z.array(z.unknown()).max(most))
      .check(value)
      .map(one => check(one, call)),
})

export const id = (name: string) => as(name, z.string().min(1).max(80))
export const text = (name: string, longest = 500) => as(name, z.string().trim().max(longest))
export const flag = (name: string) => as(name, z.boolean())
export const day = (name: string) => as(name, DAY)
export const email = (name: string) => as(name, EMAIL)
export const file = (name: string) => as(name, FILE)

/** Date fields make the year 0026 of a typed 26, and a report would count through two thousand years. */
export const DAY = z.iso.date().refine(isNearDay, 'Write the year with four digits.')
export const DAY_OR_NONE = z.union([z.literal(''), DAY])
export const MONTH = z
  .string()
  .regex(/^\d{4}-(0[1-9]|1[0-2])$/)
  .refine(isNearDay)
/** One of the keys of a table. */
export const keysOf = <Key extends string>(table: Record<Key, unknown>) =>
  z.enum(Object.keys(table) as [Key, ...Key[]])

/** A check for each field of what is saved whole, also for those that may be absent: one without would be dropped in silence. */
export type ShapeOf<T> = Record<keyof T, z.ZodType>

/** Which page of a long list, among the fields of a question. */
export const PAGE = {
  after: z.string().max(200).optional(),
  limit: z.number().int().min(1).max(LONGEST_PAGE).optional(),
} satisfies Record<keyof PageAsked, z.ZodType>
export const EMAIL = z
  .string()
  .trim()
  .toLowerCase()
  .max(254)
  .pipe(z.email('Write an email address, like name@example.com.'))
/** What stands in mails that leave in our name: in one line, and leading nowhere that whoever wrote it chose. */
export const mailedLine = (longest: number, what: string) =>
  z
    .string()
    .trim()
    // as it reads on a screen
    .overwrite(text => text.replaceAll(/ {2,}/g, ' '))
    .max(longest)
    .refine(
      text => text === withoutUnseen(text) && !leadsAway(text),
      `Leave web addresses and phone numbers out of the ${what}, write it in one line, and put a space after each full stop.`,
    )
/** A formatted text, as the editor writes it. */
export const RICH_DOC = z.custom<RichDoc>().superRefine((doc, issues) => {
  const fault = checkRichDoc(doc)
  if (fault) issues.addIssue(fault)
})
/** Empty for none. */
export const PHONE = phone(3)
/** The same of a person: only companies and helplines have short ones, such as 16247. */
export const PERSONAL_PHONE = phone(7)

/** Why somebody does what can't be undone by a click, or opens what is locked. */
export const reason = (name: string, longest = 1000): Argument<string> => ({
  name,
  check(value) {
    const given = text(name, longest).check(value)
    return isReason(given) ? given : refuse('Say in a few words why.')
  },
})

/** What another service sent. */
export const MESSAGE = z.object({
  body: z.string(),
  headers: z.record(z.string(), z.string()),
  asks: z.string().optional(),
} satisfies ShapeOf<ServiceMessage>)

/** A file as it is sent; the method's `prepare` takes it in with `receiveFile`. */
export const FILE = z.object({ name: z.string().max(300), mime: z.string().max(200), b64: z.string() })

/** A part of a file that is sent ahead of the method that takes it; `id` names the upload so far. */
export const FILE_PART = z.object({ id: z.string().max(40), b64: z.string().max(1_000_000) })

/** Asks for a moment in which a decision can be undone. */
export const UNDO = as('options', z.object({ undo: z.boolean().optional() }).optional())

/** A person of the company by id; by name only when nobody else has it. */
export const person = (name: string): Argument<string> => ({
  name,
  check(value, call) {
    const given = typeof value === 'string' ? value.trim() : ''
    const found = call?.modules.members.named(call, given) ?? []
    if (found.length > 1)
      refuse(`More than one person is called ${given}. Choose the one you mean from the list.`)
    return found[0] ?? refuse('There is no such person in your company.', 'notfound')
  },
})

function isNearDay(day: string) {
  return day >= '1900' && day < '2200'
}

function phone(fewest: number) {
  return z
    .string()
    .trim()
    .max(40)
    .overwrite(latinDigits)
    .refine(
      text => !text || isPhone(text, fewest),
      'Write a phone number, like 01712-345678 or +880 1712 345678.',
    )
}

function isPhone(text: string, fewest: number) {
  const digits = text.replaceAll(/\D/g, '').length
  return /^\+?[\d\s().-]+$/.test(text) && digits >= fewest && digits <= 15
}

function sentenceOf(name: string, error: z.ZodError) {
  const [issue] = error.issues
  // a shape's own sentence ends like one; zod's don't
  if (issue?.message.endsWith('.')) return issue.message
  const where = issue?.path.length ? issue.path.join('.') : name
  if (issue?.code === 'too_big') return `“${where}” is too long or too large.`
  return `“${where}” is missing or not right.`
}
