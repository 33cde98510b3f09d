/*
 * Zod schemas for what callers send to Compliance. A few base schemas for a person, a line and a
 * long text carry length limits, and the larger shapes are built from them and from the shared
 * day, mail and file schemas. Choices such as business types and task states are taken from the
 * model's own lists, so an entry added there passes here too.
 */
import { z } from 'zod'
import {
  COMPANY_DETAILS,
  type CompanyDetail,
  type CompanyFacts,
} from '../../model/compliance/company-details'
import { DUE_FREQUENCIES, type DueFrequency } from '../../model/compliance/due-code'
import { DUE_SHIFTS } from '../../model/compliance/due-dates'
import { type Asked, REQUEST_TYPES, type RequestType } from '../../model/compliance/request'
import { BUSINESS_TYPES, LICENCE_ISSUERS, YEAR_END_LABELS, type YearEnd } from '../../model/compliance/setup'
import { TASK_STATES } from '../../model/compliance/task'
import { COMPLIANCE_PERMISSIONS } from '../../model/people/access-levels'
import { DAY, DAY_OR_NONE, EMAIL, FILE, mailedLine } from '../kernel/arguments'

const PERSON = z.string().max(80)
/**
 * Trimming comes before the checks that follow it, so LINE.min(1) turns away a text of mere
 * spaces.
 */
const LINE = z.string().trim().max(200)
const LONG = z.string().trim().max(5000)
export const AREA = z.string().trim().min(2).max(38)
export const IDS = z.array(z.string().min(1).max(80)).max(2000)
/**
 * Strict, so an unknown key fails instead of being dropped in silence. Every key may be left out,
 * and amt may also be null, which stays distinct from leaving it out.
 */
export const TASK_CHANGE = z.strictObject({
  st: z.enum(TASK_STATES).optional(),
  owner: PERSON.optional(),
  details: LONG.optional(),
  t: LINE.min(1).optional(),
  cat: AREA.optional(),
  note: LONG.optional(),
  proof: z.string().trim().max(1000).optional(),
  due: DAY.optional(),
  sd: z.array(z.number().int().min(0).max(100)).max(100).optional(),
  amt: z.number().min(0).max(1e12).nullable().optional(),
  why: z.string().trim().max(1000).optional(),
})
/**
 * Each shape is strict, so exactly one thing changes at a time: owner and due together fit none of
 * the three.
 */
export const BULK = z.union([
  z.strictObject({ owner: PERSON }),
  z.strictObject({ st: z.enum(TASK_STATES) }),
  z.strictObject({ due: DAY }),
])
export const NEW_TASK = z.object({
  rid: z.string().max(20),
  t: LINE.min(1),
  due: DAY,
  cat: AREA,
  owner: PERSON,
  details: LONG,
})
export const POST = z.object({
  task: z.string().max(80),
  text: LONG,
  files: IDS.max(50),
  notify: IDS.max(200),
})
export const UPLOAD = FILE.extend({
  task: z.string().min(1).max(80),
  doc: LINE,
  step: z.number().int().min(-1).max(100),
  quiet: z.boolean().optional(),
})
/**
 * Strict shapes again: an entry names a person or an email, never both.
 */
export const ASKED = z.union([
  z.strictObject({ person: PERSON.min(1) }),
  z.strictObject({ email: EMAIL }),
]) satisfies z.ZodType<Asked>
export const REQUEST = z.object({
  task: z.string().max(80),
  type: z.enum(Object.keys(REQUEST_TYPES) as [RequestType, ...RequestType[]]),
  ask: z.string().trim().min(1).max(160),
  detail: LONG,
  due: DAY_OR_NONE,
  each: z.boolean(),
  people: z.array(ASKED).min(1).max(1000),
})
export const SETUP = z.object({
  type: z.enum(['', ...BUSINESS_TYPES]),
  incorporated: DAY_OR_NONE,
  yearEnd: z.enum(Object.keys(YEAR_END_LABELS) as [YearEnd, ...YearEnd[]]),
  vat: z.boolean(),
  vatReturns: z.enum(['quarterly', 'monthly']).optional(),
  bin: z.string().trim().max(20),
  tin: z.string().trim().max(12),
  licenceFrom: z.union([z.literal(''), z.enum(LICENCE_ISSUERS)]),
  employees: z.number().int().min(0).max(1_000_000),
  salaries: z.boolean(),
  rent: z.boolean(),
  suppliers: z.boolean(),
  trackFrom: DAY,
})
const TEXTS = z.array(z.string().trim().max(1000)).max(60)
/**
 * Needs holds ids of obligations: OB-002 passes, OB-1234567 has a digit too many.
 */
const GUIDE = z.object({
  summary: LONG,
  needs: z.array(z.string().regex(/^OB-\d{1,6}$/)).max(30),
  before: TEXTS,
  steps: z
    .array(
      z.object({
        t: z.string().trim().min(1).max(300),
        d: z.string().trim().max(2000),
        u: z.string().max(1000),
        l: LINE,
        doc: LINE,
      }),
    )
    .max(60),
  links: z.array(z.object({ l: LINE, u: z.string().max(1000) })).max(60),
  docs: TEXTS,
  notes: LONG,
})
const FREQUENCY = z.enum(Object.keys(DUE_FREQUENCIES) as [DueFrequency, ...DueFrequency[]])
/**
 * The rule, opens and remind texts are only bounded in length here. A text like “next July” passes
 * this schema and is turned away later, when the obligation is saved.
 */
export const RULE = z.object({
  id: z.string().max(20).optional(),
  t: LINE.min(1),
  cat: AREA,
  auth: LINE,
  rep: FREQUENCY,
  rule: z.string().trim().max(20),
  opens: z.string().trim().max(20),
  shift: z.enum(DUE_SHIFTS),
  remind: z.string().trim().max(60),
  owner: PERSON,
  law: z.string().trim().max(500),
  miss: z.string().trim().max(2000),
  on: z.boolean(),
  guide: GUIDE.optional(),
})
/**
 * A partial record lets details be left out, where a plain record over an enum would ask for all
 * of them. A name has to satisfy both halves.
 */
export const FACTS = z
  .partialRecord(z.enum(COMPANY_DETAILS as [CompanyDetail, ...CompanyDetail[]]), z.string().trim().max(500))
  // our mails are sent in its name
  .and(z.object({ name: mailedLine(120, 'company’s name').optional() })) satisfies z.ZodType<
  Partial<CompanyFacts>
>
export const PERMISSION = z.enum(COMPLIANCE_PERMISSIONS.map(({ key }) => key))
/**
 * The day may be empty, as the rule can supply it: “Y 06-30” alone gives a task on 30 June.
 */
export const APPROVAL = z.object({
  owner: PERSON,
  due: DAY_OR_NONE,
  repeats: FREQUENCY,
  rule: z.string().trim().max(20),
})
