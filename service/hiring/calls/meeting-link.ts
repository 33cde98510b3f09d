/*
 * Checks the meeting links of calls and invitations, with a second form for where a link may be
 * missing.
 */
import { z } from 'zod'
import { isMeetingLink } from '../../../model/hiring/calls'

/** Outsiders are sent it. */
export const MEETING_LINK = z
  .string()
  .trim()
  .max(500)
  .refine(isMeetingLink, 'Paste the whole meeting link, starting with https://, and nothing else.')
export const MEETING_LINK_OR_NONE = z.union([z.literal(''), MEETING_LINK])
