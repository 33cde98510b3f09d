/*
 * Checks a request for writing help, with one shape for each kind of action, so that a field such
 * as `network` or `brief` is asked for just where it is used. `satisfies` makes the compiler
 * compare the shapes with `VexoWriteRequest`.
 */
import { z } from 'zod'
import type { VexoWriteRequest } from '../../../model/assistant/streams'
import { SOCIAL_NETWORKS } from '../../../model/social/networks'
import { DAY, keysOf } from '../../kernel/arguments'

/**
 * Trimming comes first, so a text of nothing but spaces counts as empty.
 */
const TEXT = z.string().trim().min(1, 'Write something first, then Vexo can help.').max(60_000)

export const WRITING = z.discriminatedUnion('action', [
  z.object({ action: z.enum(['polish', 'fix', 'hashtags', 'shorter', 'translate']), text: TEXT }),
  z.object({ action: z.literal('reframe'), text: TEXT, instruction: z.string().trim().min(1).max(1000) }),
  z.object({ action: z.literal('tailor'), text: TEXT, network: keysOf(SOCIAL_NETWORKS) }),
  z.object({
    ...{ action: z.literal('campaign'), brief: z.string().trim().min(1).max(2200), from: DAY, to: DAY },
    ...{ perWeek: z.int().min(1).max(14), networks: z.array(keysOf(SOCIAL_NETWORKS)).max(6) },
  }),
]) satisfies z.ZodType<VexoWriteRequest>
