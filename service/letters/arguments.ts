/*
 * Zod schemas that check a letter's wording and the design and use of a letterhead.
 */
import { z } from 'zod'
import { checkLetterDoc, type LetterDoc } from '../../model/letters/letter-doc'

export const LONGEST_SUBJECT = 160

/** A letter's wording, as the editor writes it. */
export const LETTER_DOC = z.custom<LetterDoc>().superRefine((doc, issues) => {
  // The custom schema accepts any value by itself, so this check alone decides what passes.
  const fault = checkLetterDoc(doc)
  if (fault) issues.addIssue(fault)
})

/**
 * Trimmed before it is measured: spaces around a text don't count towards its limit, and an empty
 * one passes.
 */
const line = (longest: number) => z.string().trim().max(longest)

export const LETTERHEAD_DESIGN = z.object({
  layout: z.enum(['classic', 'centered', 'banner']),
  footer: z.enum(['bar', 'line', 'plain']),
  type: z.enum(['sans', 'serif']),
  mark: z.enum(['logo', 'name', 'both']),
  accent: z.string().regex(/^#[\da-f]{6}$/i),
  name: line(90),
  tagline: line(90),
  address: line(200),
  phone: line(60),
  email: line(90),
  website: line(90),
  extra: line(140),
})

const PART = z.enum(['design', 'upload'])
export const LETTERHEAD_USE = z.object({ header: PART, footer: PART })
