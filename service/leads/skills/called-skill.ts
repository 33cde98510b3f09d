/*
 * Answers whom somebody called, out of the figures of leads. It asks for one person's calls first,
 * and for the team's only if whoever asks has none of their own, then merges the newest calls into
 * one list. The counts come from the totals and the names from the latest calls, so a count may be
 * higher than the list is long.
 */
import { shortDay } from '../../../model/dates'
import type { LeadsFigures } from '../../../model/leads/figures'
import { sumOf } from '../../../model/numbers'
import { timeText } from '../../../model/time/pattern-words'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { pastDays, skill, somebody } from '../../kernel/skill'

export const called = skill({
  name: 'leads_called',
  title: 'Look whom somebody called',
  module: 'leads',
  by: 'leads.figures.get',
  asked: [
    'Who did I call {when}?',
    'Which lead did I call last?',
    'Which leads did {who} call {when}?',
    'Whom did we call {when}?',
    'আমি {when} কাকে কাকে কল করেছি?',
    '{who} {when} কাকে কাকে কল করেছে?',
    'শেষ কাকে কল করেছি?',
  ],
  // A match fills in neither days nor person, which works because both may be left out in run.
  hears: text => (WERE_CALLED.test(text) ? {} : undefined),
  takes: {
    when: pastDays('the days of the calls; without it, the last ones'),
    who: somebody('who called; without it, whoever asks, or the whole team where they made no calls'),
  },
  async run(work, { when, who }) {
    // These are compared as text below, which is right only while they are written year first with
    // leading zeros.
    const days = { from: when?.from ?? '2000-01-01', to: when?.to ?? work.today }
    // Without a person the figures are asked for everybody, and their people show who made calls.
    const callsOf = (person?: string) => work.ask('leads.figures.get', { ...days, person })
    const own = await callsOf(who?.id ?? work.me.id)
    // whoever runs sales mostly calls nobody, and means the team
    const team =
      who || own.latest.length || !own.revenue ? [] : (await callsOf()).people.filter(({ calls }) => calls)
    // Promise.all keeps the order of team, by which each call finds its caller's name through its
    // place. With own alone, team is empty and no “by” is written.
    const each = team.length ? await Promise.all(team.map(({ id }) => callsOf(id))) : [own]
    // The latest calls may lie outside the days asked for; both the first and the last day count.
    const isThen = ({ when: at }: Latest) => at.slice(0, 10) >= days.from && at.slice(0, 10) <= days.to
    const calls = each
      .flatMap(({ latest }, place) => latest.filter(isThen).map(call => ({ ...call, by: team[place]?.name })))
      .toSorted((one, other) => other.when.localeCompare(one.when))
    const total = sumOf(each, one => one.total)
    const answered = sumOf(each, one => one.answered)
    const page = work.link('Leads', 'leads.team')
    const by = who && who.id !== work.me.id ? who.name : team.length ? 'The sales team' : 'You'
    const then = when ? ` ${when.label}` : ''
    // Without days this reads “You called no lead yet”; with days their label takes the place of
    // “yet”.
    if (!total) return { text: `${by} called no lead${then || ' yet'}, as far as it was logged in ${page}.` }
    const made = `${by} made **${plural(total, 'call')}**${then || ' so far'}, ${answered} of them answered`
    // only the newest calls of each are told by name
    if (!calls.length) return { text: `${made}. Whom those were to stands on each lead: see ${page}.` }
    // With 12 calls in total and 5 in the list, it says “the last of them”. Characters 0 to 10 of
    // a call's time are its day and 11 to 16 its hour and minute.
    return {
      text: [
        `${made}${calls.length < total ? ', the last of them' : ''}:`,
        ...pointsOf(
          calls,
          ({ lead, name, when: at, outcome, by }) =>
            `${shortDay(at.slice(0, 10), true)}, ${timeText(at.slice(11, 16))}: ${work.link(name, 'leads.lead', { id: lead })}${by ? `, by ${by}` : ''}: ${outcome}`,
          page,
        ),
      ].join('\n'),
      found: plural(total, 'call'),
      isWritten: true,
    }
  },
})

type Latest = LeadsFigures['latest'][number]

/** "Which leads were called this week?", and not those that weren't; “my calls last week” are those that were made */
const WERE_CALLED = new RegExp(
  [
    '^(?:my|our|amar|আমার) (?:calls?|কল) (?:yesterday|(?:of |in |from )?last (?:week|month)|gotokal|goto (?:soptah|mash)e?)[^\\p{L}\\p{N}]*$',
    "^(?!.*(?:n['’]?t|not?|nobody|never)(?!\\p{L}))(?:and )?(?:which|what) (?:leads?|deals?) (?:(?:were|was|got|have been) (?:called|phoned|contacted)|did we (?:call|phone|contact))(?!\\p{L})",
    '(?:lead|লিড)\\S* .{0,30}(?:call|phone|কল|ফোন) (?:kora|dewa|করা|দেওয়া) (?:hoise|hoyechh?e|হয়েছে|হইছে)[^\\p{L}\\p{N}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
