/*
 * Answers how sales stand against the target: for each seller, for one of them, or for all that
 * the asker sees. Leads keeps a target for calls only, so every answer also carries the words of
 * noSalesTarget, which point to Goals and add the incentive rules that name a target. The text is
 * first sorted into one of these kinds, then run settles the days, reads the figures and words the
 * answer. The other exports let the same words be used elsewhere.
 */
import { formatTaka } from '../../../model/money-text'
import { plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { skill, somebody, someDays, someForm, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { thisMonth } from './figures-skills'
import { openLeads } from './find-lead'

/** "What is my target?", "how much is left?", "koto baki" */
export const HOW_MUCH_LEFT = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:how (?:much|many)(?: more)?(?: (?:is|are|do i have|still))*(?: (?:left|missing|to go))?|(?:ar |আর )?(?:koto|koyta|কত|কয়টা) (?:baki|বাকি)(?: (?:ache|ase|আছে))?)[^\\p{L}\\p{M}]*$',
)

/** "How far is Fahim with his calls today?", "fahim er call koto dur": his calls against those of a day */
const HOW_FAR_WITH_CALLS = writtenSo(
  '^how (?:far|much|well)?(?: along)? ?(?:is|has|did) (?<who>\\p{L}+(?: \\p{L}+)??)(?: (?:with|on|got|get|through|done|along|doing))+(?: (?:his|her|the|their))? (?:calls?|calling|call target)(?!\\p{L})',
  '|^(?<ke>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)??) ?(?:er|r|ের|র|এর) (?:call|কল)(?:er|ের)? (?:(?:target|টার্গেট) )?(?:koto ?dur|koto ?tuku|কত ?দূর|কতটুকু)',
)
/** "Whos behind on target?", "ke target er piche", "কে টার্গেটে পিছিয়ে": each seller is told */
const WHO_IS_BEHIND = writtenSo(
  "^(?=.*(?<![\\p{L}\\p{M}])(?:target|quota|calls?|টার্গেট|কল))(?=.*(?<![\\p{L}\\p{M}])(?:who(?:se|m)?(?:[’']?s)?|which seller|ke|kara|kar|কে|কারা|কার)(?![\\p{L}\\p{M}]))",
  '.*(?<![\\p{L}\\p{M}])(?:behind|short|below|under|ahead|missed|reached|hit|pic?h?h?(?:e|iye)|পিছ|পেছ|এগি)',
)

export const salesTarget = skill({
  name: 'sales_target',
  title: 'Look how sales stand against the target',
  module: 'leads',
  by: 'leads.figures.get',
  asked: [
    'How are we doing against the sales target {when}?',
    'Did we reach our sales target {when}?',
    'How much of the sales target has {who} reached {when}?',
    'What is my sales target {when}?',
    '{when} সেলস টার্গেট কতটুকু হয়েছে?',
    '{who} এর {when} সেলস টার্গেট কত হয়েছে?',
  ],
  hears(text) {
    // The two word orders of the pattern put the name into different groups, since a name can't be
    // used twice in one pattern here. "fahim er call koto dur" fills "ke" with "fahim", which then
    // serves as who.
    const { ke, who = ke } = HOW_FAR_WITH_CALLS.exec(text)?.groups ?? {}
    // The question who is behind goes first, so it is answered for each seller even if a name was
    // read as well.
    return WHO_IS_BEHIND.test(text) ? { each: text } : who ? { calls: text, who } : undefined
  },
  takes: {
    when: someDays('which days; without them, this month'),
    who: somebody('one of the sellers; without it, all whom they see'),
    each: someForm('only where they ask which sellers are behind or ahead, in their words', WHO_IS_BEHIND),
    calls: someForm(
      'only where they ask how far somebody is with their calls, in their words',
      HOW_FAR_WITH_CALLS,
    ),
  },
  // "How much is left?" runs the skill again with the values from before, so it keeps to the same
  // days and the same seller.
  next: (text, before) => (HOW_MUCH_LEFT.test(text) ? { skill: 'sales_target', values: before } : undefined),
  async run(work, { when, who, each, calls: isOfCalls }) {
    // calls have a target for each day
    const today = { from: work.today, to: work.today, label: 'today' }
    // Days that were said win over both defaults. Without them, "who is behind" and "how far with
    // the calls" look at today, and other questions at this month.
    const { from, to, label } = when ?? (each || isOfCalls ? today : thisMonth(work))
    // Days that begin after today have no figures yet, so this returns before any are asked for.
    if (from > work.today) return { text: await noSalesTarget(work) }
    const { people, customers, revenue } = await work.ask('leads.figures.get', { from, to })
    const noTarget = await noSalesTarget(work)
    if (each) {
      const { target } = await openLeads(work)
      // Rows without an id, or with neither calls, open leads nor paying customers, are dropped. A
      // seller with open leads and 0 calls stays and comes first, which is just who the question
      // is after.
      const sellers = people
        .filter(({ id, calls, open, paying }) => id && (calls || open || paying))
        .toSorted((one, other) => one.calls - other.calls)
      return {
        text: [
          `The target is **${plural(target, 'call')} a day** for each, unless they just started. Made ${label}, the fewest first:`,
          ...pointsOf(
            sellers,
            ({ id, name, calls, won }) =>
              `${work.person(id, name)}: **${plural(calls, 'call')}**, ${plural(won, 'customer')} won`,
            work.link('Leads', 'leads.team'),
          ),
          noTarget,
        ].join('\n'),
        found: plural(sellers.length, 'seller'),
      }
    }
    const seller = people.find(({ id }) => id === who?.id)
    // Without this, a question about somebody who has no row would fall through to the totals at
    // the end and be answered with the wrong numbers.
    if (who && !seller) return { text: `${who.name} has no sales that you can see. ${noTarget}` }
    const won = plural(seller ? seller.won : customers.won, 'customer')
    if (seller) {
      // Whoever asks about themselves gets the target as it stands. About another seller it is
      // told with the exception for beginners, and only if ramp isn't set for the one who asks.
      const { target, ramp, me } = await openLeads(work)
      // whoever just started has a target of their own, which only they see
      const calls =
        seller.id === me.id
          ? `The target is ${plural(target, 'call')} a day. `
          : ramp
            ? ''
            : `The target is ${plural(target, 'call')} a day, unless they just started. `
      return {
        text: `${work.person(seller.id, seller.name)} made **${plural(seller.calls, 'call')}** ${label}, and won **${won}**. ${calls}${noTarget}`,
        found: won,
      }
    }
    // Whether the figures carry revenue decides the voice: with it the totals are told as "we",
    // with an amount, and without it as "you". The amount adds both kinds of sales, so 50,000 once
    // and 2,000 monthly are told as 52,000.
    const whose = revenue ? 'We won' : 'You won'
    const sold = revenue ? `, and sold for **${formatTaka(revenue.once + revenue.monthly)}** before VAT` : ''
    return { text: `${whose} **${won}** ${label}${sold}. ${noTarget}`, found: won }
  },
})

export const noSalesTarget = async (work: Work) =>
  `No target for sales is kept in Leads, only one for calls. What the company aims for is under ${work.link('Goals', 'projects.goals')}.${await targetsOfPay(work)}`

/** What they earn may hang on a target that has nothing to do with calls. */
export async function targetsOfPay(work: Work) {
  // Where whereOpen brings nothing back, empty lists take its place, and the answer does without
  // incentives instead of failing.
  const { schemes, yours } = (await whereOpen(work.ask('inc.home', ''))) ?? {
    schemes: [],
    yours: [] as string[],
  }
  const told = schemes.flatMap(({ id, name, live }) => {
    // Only schemes that are theirs and live are read. The summary is cut at the space after a full
    // stop, and the stop stays with its sentence, which the pattern below relies on where it looks
    // for "is recorded." at the end.
    const rules = (yours.includes(id) && live ? live.summary.split(/(?<=\.) /) : []).filter(rule =>
      NAMES_TARGET.test(rule),
    )
    // The empty list makes flatMap leave out a scheme whose rules name no target.
    return rules.length ? ` **${name}** has a target as well: ${rules.join(' ')}` : []
  })
  return told.join('')
}
/** As the rules of incentives are put into words */
const NAMES_TARGET = /is recorded\.$|^At the target|^Each month the target|^Earn .* when /
