/*
 * Answers questions about notifications with three skills. The first asks notify.list and writes
 * its reply from what is unread. The other two look nothing up: they return a fixed text with a
 * link to the settings page, so that text must be changed by hand when the page offers something
 * else.
 */
import { dayOfMoment, shortDay } from '../../model/dates'
import { plural } from '../../model/words'
import { pointsOf } from '../kernel/points'
import { skill } from '../kernel/skill'

const unreadNotifications = skill({
  name: 'notifications_new',
  title: 'Look up your notifications',
  module: 'core',
  by: 'notify.list',
  asked: [
    'Do I have new notifications?',
    'Show my notifications',
    'What are my unread notifications?',
    'আমার নতুন নোটিফিকেশন আছে?',
    'Is there anything new for me?',
    'Any updates for me?',
    'কোনো নতুন নোটিফিকেশন আছে?',
    'What is new for me?',
  ],
  takes: {},
  async run(work) {
    // The heading takes its number from unread, while the lines come from the items not yet read;
    // pointsOf gets the page and that number beside them.
    const { items, unread } = await work.ask('notify.list')
    const page = work.link('Notifications', 'notify.inbox')
    if (!unread) return { text: `You have read everything in ${page}.` }
    const found = plural(unread, 'new notification')
    return {
      text: [
        `${found}:`,
        ...pointsOf(
          items.filter(({ read }) => !read),
          ({ text, link, at }) => {
            // A link holds a page and perhaps a query: 'projects.issue?id=7' gives the page
            // 'projects.issue' and the params { id: '7' }. Without a question mark, query is
            // undefined and params stay empty. An empty link leads to the inbox.
            const [shown = '', query] = link.split('?')
            const params = Object.fromEntries(new URLSearchParams(query))
            return `${work.link(text, shown || 'notify.inbox', params)}, ${shortDay(dayOfMoment(at))}`
          },
          page,
          unread,
        ),
      ].join('\n'),
      found,
      isWritten: true,
    }
  },
})

const quietTimes = skill({
  name: 'notifications_pause',
  title: 'Find where you pause notifications',
  module: 'core',
  by: 'notify.list',
  guides: true,
  asked: [
    'How do I pause notifications?',
    'Mute notifications at night',
    'Turn off notifications after 10 pm',
    'Stop the notifications',
    'রাতে নোটিফিকেশন বন্ধ রাখো',
    'নোটিফিকেশন বন্ধ করব কীভাবে?',
  ],
  takes: {},
  // Nothing is paused here, and whether a pause runs already isn't looked up.
  run: async work => ({
    text: `You pause your phones and browsers in ${work.link('Notification settings', 'notify.prefs')}: for an hour, till 9am or for a week. There are no quiet hours that come again each night. You also choose there which events reach you at all.`,
  }),
})

const missing = skill({
  name: 'notifications_missing',
  title: 'Find out why no notifications come',
  module: 'core',
  by: 'notify.list',
  guides: true,
  asked: [
    'Why do I get no notifications?',
    'Notifications don’t come on my phone',
    'How do I turn on notifications?',
    'আমার ফোনে নোটিফিকেশন আসে না কেন?',
  ],
  takes: {},
  run: async work => ({
    text: `Open ${work.link('Notification settings', 'notify.prefs')} on the phone or computer itself: there you turn them on for it, see whether they are paused, and send yourself a test. You also choose there which events reach you.`,
  }),
})

export const skills = [unreadNotifications, quietTimes, missing]
