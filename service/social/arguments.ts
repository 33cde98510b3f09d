/*
 * Describes in zod what social methods accept as arguments, mostly by capping lengths and counts.
 * On the draft and the campaign, `satisfies` makes a mismatch with the model's type fail to
 * compile.
 */
import { z } from 'zod'
import type { CampaignSave } from '../../model/social/methods'
import { SOCIAL_NETWORKS } from '../../model/social/networks'
import type { PostDraft } from '../../model/social/post'
import { DAY, DAY_OR_NONE, keysOf } from '../kernel/arguments'

const TWEAK = z.object({
  text: z.string().max(60_000).optional(),
  title: z.string().max(300).optional(),
  link: z
    .string()
    .trim()
    .max(2048)
    .refine(
      link => !link || /^https?:\/\/\S+$/i.test(link),
      'Pinterest: write the whole address where the Pin leads, with https:// before it.',
    )
    .optional(),
  subreddit: z.string().max(60).optional(),
})

/**
 * `partialRecord` lets a draft carry tweaks for some networks only; a plain record over fixed keys
 * would demand all of them.
 */
export const DRAFT = z.object({
  id: z.string().max(80).optional(),
  rev: z.number().int().optional(),
  body: z.string().max(60_000),
  tweaks: z.partialRecord(keysOf(SOCIAL_NETWORKS), TWEAK),
  media: z
    .array(
      z.object({
        file: z.string().max(80),
        url: z.string().max(2000),
        name: z.string().max(300),
        size: z.number(),
        ...{ w: z.number().optional(), h: z.number().optional(), alt: z.string().max(1000) },
      }),
    )
    .max(50),
  targets: z.array(z.string().max(80)).max(100),
  campaignId: z.string().max(80).nullable(),
}) satisfies z.ZodType<PostDraft>

/**
 * The first shape that fits wins and zod drops unknown keys, so an object with a campaign and days
 * keeps only the campaign.
 */
export const POSTS_ASKED = z.union([
  z.object({ campaignId: z.string().max(80) }),
  z.object({ from: DAY, to: DAY }),
])

export const CAMPAIGN = z.object({
  id: z.string().max(80).optional(),
  name: z.string().trim().min(1, 'Give the campaign a name.').max(120),
  goal: z.string().trim().max(2000),
  startsOn: DAY_OR_NONE,
  endsOn: DAY_OR_NONE,
}) satisfies z.ZodType<CampaignSave>

/**
 * A time must name its offset or `Z`: `2030-01-05T09:00:00+01:00` passes, the same without
 * `+01:00` doesn't.
 */
export const WHEN = z.union([z.literal('now'), z.iso.datetime({ offset: true })])
