/*
 * Sets out what a request to issue meeting papers or a letter may contain, and how long each part
 * may be. Small shapes at the top are put together into the two exported checks. Each satisfies
 * clause ties a shape to its type in the model, so that the compiler reports where the two no
 * longer fit.
 */
import { z } from 'zod'
import { NUMBERED_KINDS } from '../../../model/secretarial/book'
import type { IssueLook, IssueRequest, LetterRequest } from '../../../model/secretarial/methods'
import { as, DAY, DAY_OR_NONE } from '../../kernel/arguments'
import { LETTER_DOC, LETTERHEAD_DESIGN, LETTERHEAD_USE } from '../../letters'

const ID = z.string().max(80)
const PEOPLE = z.array(ID).max(1000)
/**
 * Whole and never negative. The limit lies below the point where JavaScript numbers stop being
 * exact.
 */
const number = z.number().int().min(0).max(1e15)
const words = (longest: number) => z.string().max(longest)

/**
 * Bare fields and not a schema, so that both requests can spread them in. A new key in IssueLook
 * won't compile until it has a check here.
 */
const LOOK = {
  seal: z.boolean(),
  letterhead: z.union([z.boolean(), z.object({ use: LETTERHEAD_USE, design: LETTERHEAD_DESIGN.optional() })]),
  asks: z.boolean(),
} satisfies Record<keyof IssueLook, z.ZodType>

/**
 * An answer is a text, a list of ids or the lines of an allotment, where shares and price still
 * travel as text.
 */
const ANSWERS = z.record(
  words(60),
  z.union([
    words(20_000),
    PEOPLE,
    z.array(z.object({ holderId: ID, shares: words(20), price: words(20) })).max(200),
  ]),
)

/**
 * Because of partial, any of these may be left out.
 */
const MEETING = z
  .object({
    time: words(5),
    end: words(5),
    venue: words(500),
    mode: z.enum(['in person', 'hybrid', 'virtual']),
    link: words(500),
    chairId: ID,
    present: PEOPLE,
    leave: PEOPLE,
    attending: words(2000),
    shortNotice: z.boolean(),
    members: PEOPLE,
    proxies: PEOPLE,
    noticeDate: DAY_OR_NONE,
    returnBy: DAY_OR_NONE,
    assent: PEOPLE,
    recordNow: z.boolean(),
    passedOn: DAY_OR_NONE,
  })
  .partial()

/**
 * The amount paid may have decimals, so it doesn't use the check for whole numbers.
 */
const CERTIFICATE = z.object({
  item: number,
  holderId: ID,
  shares: number,
  certNo: number,
  from: number,
  to: number,
  kind: z.enum(['allot', 'transfer_in', 'balance']),
  paid: z.number().min(0),
  cancels: z.array(number).max(1000),
})

const ITEM = z.object({
  uid: z.string().min(1).max(40),
  key: words(60),
  title: words(500),
  answers: ANSWERS,
  wording: words(50_000),
  passed: z.boolean().optional(),
  special: z.boolean().optional(),
  no: words(40).optional(),
})

/** A hundred closely written pages; far longer ones would hold up everybody who saves. */
const LONGEST = 1_000_000

/**
 * The limits of the parts allow far more together, as 200 items of 50,000 characters would make
 * ten million, so the length of the whole is checked as well.
 */
export const eventToIssue = as(
  'papers',
  z
    .object({
      ...LOOK,
      stage: z.enum(['call', 'record', 'both']),
      eventId: ID.optional(),
      kind: z.enum(NUMBERED_KINDS),
      no: number,
      certs: z.array(CERTIFICATE).max(5000),
      date: DAY,
      meeting: MEETING,
      items: z.array(ITEM).max(200),
      papers: z.array(z.object({ key: words(200), body: LETTER_DOC.optional() })).max(1000),
    })
    .refine(
      request => JSON.stringify(request).length < LONGEST,
      'This is too long for one meeting. Take some of it to another.',
    ) satisfies z.ZodType<IssueRequest>,
)

const LETTER = { ...LOOK, body: LETTER_DOC.optional() }

/**
 * The copy is tried first. A request that fits it loses its other fields, such as a template,
 * since zod drops keys that a shape doesn't name.
 */
export const letterToIssue = as(
  'letter',
  z.union([
    z.object({ ...LETTER, copyOf: z.object({ event: ID, item: number }) }),
    z.object({
      ...LETTER,
      template: words(80),
      answers: ANSWERS,
      signerId: ID,
      to: words(2000).optional(),
      subject: words(300).optional(),
      enclosures: z.array(words(300)).max(100).optional(),
      otherEnclosures: words(5000).optional(),
    }),
  ]) satisfies z.ZodType<LetterRequest>,
)
