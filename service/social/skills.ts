import { dayOfMoment, shortDay } from '../../model/dates'
import type { SocialPost } from '../../model/social/post'
import { plural } from '../../model/words'
import { pointsOf } from '../kernel/points'
import { skill, someDays } from '../kernel/skill'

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
  takes: { when: someDays('days to look at') },
  async run(work, { when }) {
    const days = { from: when?.from ?? work.today, to: when?.to ?? work.today }
    const found = await work.ask('social.posts.list', days)
    const planned = found.filter(({ publishAt }) => publishAt)
    const page = work.link('the planner', 'social.plan')
    if (!planned.length) return { text: `Nothing is posted or planned then: see ${page}.` }
    return {
      text: [
        `**${plural(planned.length, 'post')}**:`,
        ...pointsOf(
          planned,
          ({ body, publishAt, status }) =>
            `${shortDay(dayOfMoment(publishAt))}: “${body.slice(0, 60)}${body.length > 60 ? '…' : ''}”, ${STANDS[status]}`,
          page,
        ),
      ].join('\n'),
      found: plural(planned.length, 'post'),
      isWritten: true,
    }
  },
})

export const skills = [posts]
