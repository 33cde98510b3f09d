/*
 * Fills a sample company with one hiring campaign and three posts, all saved in the name of one
 * writer. The campaign has to be saved first, because its id goes into the first post.
 */
import { addDays, todayBd } from '../../model/dates'
import type { SampleStep } from '../kernel/sample'

const WRITER = 'mahmud@padma.example'

const POSTS = [
  'Sewing operators wanted in Gazipur: 40 places, training from the first day, transport from Konabari and Chowrasta.\n\nCome to our gate on Sunday at 9 with your NID.\n\n#jobs #gazipur',
  'ঈদের আগে স্কুল ড্রেসের অর্ডার নিচ্ছি: ১০০ সেট থেকে, দুই সপ্তাহে ডেলিভারি।\n\nনমুনা দেখতে চাইলে মেসেজ করুন।',
  'Our new cutting room is open: twice the tables, and light from the north.',
]

/** What the factory means to post: no network is connected yet, so nothing went out. */
export const samplePosts: SampleStep = {
  key: 'social.drafts',
  async run({ now, call }) {
    const today = todayBd(now)
    // Two days before today at 11:00, with Dhaka's offset written out, so the server's own time
    // zone doesn't matter.
    const at = `${addDays(today, -2)}T11:00:00+06:00`
    const { id: campaignId } = await call(WRITER, at, 'social.campaign.save', {
      ...{ name: 'Hiring for the new line', startsOn: today, endsOn: addDays(today, 30) },
      goal: '40 sewing operators for the new line in Gazipur. Training from the first day, transport from Konabari and Chowrasta.',
    })
    // Only the post at place 0, the hiring one, joins the campaign; the others get null. No
    // targets are given.
    for (const [place, body] of POSTS.entries())
      await call(WRITER, at, 'social.post.save', {
        ...{ body, tweaks: {}, media: [], targets: [], campaignId: place ? null : campaignId },
      })
  },
}
