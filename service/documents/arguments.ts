/*
 * Zod schemas that check and tidy what callers send about documents: list filters, uploads, edits,
 * requests to people and folder changes. Small shared pieces such as TITLE and LABEL come first,
 * and the exported objects combine them with the shared page, day and file checks. An optional key
 * may be left out, but a value that is sent must still pass its own limits.
 */
import { z } from 'zod'
import { LONGEST_TITLE } from '../../model/documents/document'
import { DOCUMENT_ACCESS, DOCUMENT_VIEWS } from '../../model/documents/hub'
import { LONGEST_FOLDER_NAME } from '../../model/documents/records'
import { DAY, DAY_OR_NONE, FILE, PAGE } from '../kernel/arguments'

const TITLE = z.string().trim().min(1).max(LONGEST_TITLE)
/**
 * Spaces are tidied before the length is checked, so "  Tax   form " counts as the 8 characters of
 * "Tax form", and a name of spaces alone fails.
 */
export const TYPE_NAME = z
  .string()
  .transform(name => name.trim().replaceAll(/\s+/g, ' '))
  .pipe(z.string().min(2).max(38))
const LABEL = z.string().trim().min(1).max(LONGEST_FOLDER_NAME)
const PERSON_OR_COMPANY = z.string().max(80)
const WORDS = z.record(z.string().max(60), z.string().max(1000))
export const FILTER = z.object({
  ...PAGE,
  view: z.enum(DOCUMENT_VIEWS).optional(),
  person: z.string().optional(),
  shelf: z.string().optional(),
  module: z.string().optional(),
  link: z.string().max(200).optional(),
  type: z.string().optional(),
  from: DAY.optional(),
  to: DAY.optional(),
  within: z.number().int().min(1).max(3660).optional(),
  validOn: DAY.optional(),
  sort: z.enum(['updated', 'added', 'expiry', 'name']).optional(),
  q: z.string().trim().max(200).optional(),
})
export const HUB_UPLOAD = FILE.extend({
  askId: z.string().optional(),
  force: z.boolean().optional(),
  from: z
    .object({ shelf: z.string().optional(), type: z.string().optional(), person: z.string().optional() })
    .optional(),
  type: z.string().optional(),
})
/**
 * Title can be left out, but not sent blank; summary may be sent empty.
 */
export const CHANGES = z.object({
  id: z.string(),
  title: TITLE.optional(),
  type: z.string().optional(),
  personId: PERSON_OR_COMPANY.optional(),
  issued: DAY_OR_NONE.optional(),
  expires: DAY_OR_NONE.optional(),
  access: z.enum(DOCUMENT_ACCESS).optional(),
  fields: WORDS.optional(),
  summary: z.string().max(2000).optional(),
})
export const SOME = z.object({ ids: z.array(z.string()).max(1000) })
/**
 * Here {} passes, while SOME insists on a list, though an empty one will do.
 */
export const ASKED = SOME.partial()
/**
 * Needs at least one person. Unlike TITLE, the title here may be empty, but it can't be missing.
 */
export const ASK = z.object({
  people: z.array(z.string()).min(1).max(1000),
  type: z.string(),
  title: z.string().trim().max(LONGEST_TITLE),
  note: z.string().trim().max(1000),
  due: DAY_OR_NONE,
})
export const UPLOAD = FILE.extend({
  personId: z.string(),
  folder: z.string(),
  title: TITLE,
  force: z.boolean(),
})
/**
 * Strict objects refuse unknown keys. With plain ones, a key sent with both label and hidden would
 * match the first form and silently lose hidden.
 */
export const FOLDER_CHANGE = z.union([
  z.strictObject({ key: z.string(), label: LABEL }),
  z.strictObject({ key: z.string(), hidden: z.boolean() }),
  z.strictObject({ parent: z.string(), label: LABEL }),
])
