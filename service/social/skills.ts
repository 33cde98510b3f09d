/*
 * Answers questions about social posts in words. One skill asks social.posts.list for a span of
 * days, splits what it finds into posts with a time and drafts without one, and writes a line for
 * each of the former. The other reads nothing and only points to the planner, where a person
 * writes the post.
 */
import { addDays, dayOfMoment, shortDay } from '../../model/dates'
import { SOCIAL_NETWORKS } from '../../model/social/networks'
import type { SocialPost } from '../../model/social/post'
import { plural } from '../../model/words'
import { pointsOf } from '../kernel/points'
import { skill, someDays, someText } from '../kernel/skill'

/**
 * Keyed by the post's own status type, so a status that is added there doesn't compile until it
 * has words here.
 */
const STANDS: Record<SocialPost['status'], string> = {
  ...{ draft: 'a draft', scheduled: 'scheduled', publishing: 'going out now', published: 'posted' },
  ...{ partial: 'posted on some networks only', failed: 'didn’t go out', cancelled: 'cancelled' },
}

const posts = skill({
  name: 'social_posts',
  title: 'Look what is posted on social networks',
  module: 'outreach',
  by: 'social.posts.list',
  asked: [
    'What do we post on social media {when}?',
    'Which posts are scheduled {when}?',
    'What did we post on Facebook {when}?',
    'Did any social post fail {when}?',
    'ফেসবুকে {when} কী পোস্ট হবে?',
    'What is planned for our Facebook page {when}?',
    'Which posts went out {when}?',
    'Did our post go online?',
    '{when} ফেসবুকে কী পোস্ট করা হয়েছে?',
    'What comes on our page {when}?',
  ],
  takes: { when: someDays('days to look at; without it, the last and the next 30') },
  // When the question names no days, the span runs from 30 days before today to 30 days after. The
  // label ends the sentence of the answer, so it has to read well after “planned” as well as after
  // “3 posts”.
  async run(
    work,
    {
      when = {
        ...{ from: addDays(work.today, -30), to: addDays(work.today, 30) },
        label: 'in the last 30 days and the next 30',
      },
    },
  ) {
    const found = await work.ask('social.posts.list', { from: when.from, to: when.to })
    // A post without publishAt has no day to be listed under, so it is only counted: 5 found with
    // 3 planned adds “2 drafts have no day yet.”
    const planned = found.filter(({ publishAt }) => publishAt)
    const drafts = found.length - planned.length
    const page = work.link('the planner', 'social.plan')
    const more = drafts ? ` ${plural(drafts, 'draft has', 'drafts have')} no day yet.` : ''
    if (!planned.length) return { text: `Nothing is posted or planned ${when.label}: see ${page}.${more}` }
    return {
      text: [
        `**${plural(planned.length, 'post')}** ${when.label}:${more}`,
        ...pointsOf(
          planned,
          ({ body, publishAt, status, sends }) => {
            // Several sends on one network name it once.
            const where = [...new Set(sends.map(({ network }) => SOCIAL_NETWORKS[network].label))].join(', ')
            // A body of 60 characters is shown whole; one of 61 loses its last and gets “…”.
            // Without any sends the place is empty and filtered out, so no colon is left hanging
            // after the status.
            return `${shortDay(dayOfMoment(publishAt))}: “${body.slice(0, 60)}${body.length > 60 ? '…' : ''}”, ${[STANDS[status], where].filter(Boolean).join(': ')}`
          },
          page,
        ),
      ].join('\n'),
      found: plural(planned.length, 'post'),
      isWritten: true,
    }
  },
})

const write = skill({
  name: 'social_write',
  title: 'Find where a social post is written',
  module: 'outreach',
  by: 'social.posts.list',
  guides: true,
  asked: [
    'Make a Facebook post about {what}',
    'Write a post for LinkedIn',
    'I want to post something on our page',
    'ফেসবুকে একটা পোস্ট দাও',
    'Post this on social media',
  ],
  takes: { what: someText('what it is about') },
  run: async work => ({
    text: `You write it in ${work.link('the planner', 'social.plan')}: press “New post” there, and choose where and when it goes out.`,
  }),
})

export const skills = [posts, write]
