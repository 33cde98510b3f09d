/*
 * Handles a request to remind a joiner by looking them up among those still joining and offering
 * to send a new invite link. Nothing is sent while it runs: it returns either an act for
 * `people.resend`, or a sentence that says why a link wouldn't help.
 */
import { act, needed, skill, somebody } from '../../kernel/skill'

export const remindJoiner = skill({
  name: 'joiner_remind',
  title: 'Remind somebody to finish joining',
  module: 'people',
  by: 'people.resend',
  asked: [
    'Remind {who} to fill in the joining form',
    'Send {who} the invitation again',
    'Resend the invite link to {who}',
    '{who} কে ফরম পূরণ করতে মনে করিয়ে দাও',
    '{who} কে লিংকটা আবার পাঠাও',
  ],
  takes: { who: needed(somebody('who is joining'), 'Who is it?') },
  async run(work, { who }) {
    // Whoever was called off is dropped here, so asking about them gives the same answer as asking
    // about somebody who never was joining.
    const joining = (await work.ask('people.joining')).filter(({ calledOff }) => !calledOff)
    const one = joining.find(({ id }) => id === who.id)
    const page = work.link('Joining', 'people.joining')
    if (!one) return { text: `${work.person(who.id, who.name)} isn't joining at the moment: see ${page}.` }
    if (one.status === 'Submitted')
      return { text: `${one.name} has sent everything: it waits for your approval in ${page}.` }
    if (one.isHired)
      return {
        text: `${one.name} joins from the page of their application, whose link they have: see ${page}.`,
      }
    return {
      acts: [
        act('people.resend', [who.id], {
          title: `Send ${one.name} a new invite link`,
          details: [{ k: 'They get', v: 'An e-mail with a new link. The old one stops working.' }],
          show: { page: 'people.joining', params: {} },
        }),
      ],
    }
  },
})
