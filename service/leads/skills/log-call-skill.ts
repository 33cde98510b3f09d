import { clockText, formatBdDateTime, parseBdDateTime, shortDay, wallTimeOf } from '../../../model/dates'
import { type Outcome, reasonsAfter } from '../../../model/leads/call-log'
import { normText } from '../../../model/words'
import { act, needed, oneOf, skill, someDay, someForm, someName, someText, Unclear } from '../../kernel/skill'
import { ANY_TIME_OF_DAY } from '../../kernel/time-of-day'
import { callTime, DAY_AND_TIME } from './call-time'
import { oneLead, openLeads } from './find-lead'

const OUTCOMES = {
  interested: 'int',
  'call back': 'cb',
  'not interested': 'not',
  'no fit': 'unq',
  'no answer': 'na',
  busy: 'busy',
  'switched off': 'off',
  'wrong number': 'wrong',
} as const satisfies Record<string, Outcome>

const TITLE = '(?:md|mst|mrs?|ms|dr|mohd|engr)'
/** "Md. Harun-or-Rashid" is one name */
const LEAD = `(?<lead>(?:${TITLE}\\. ?)?(?:[^,.:;।–-]|(?<=\\p{L})-(?=\\p{L})){2,60}?)`
const NEXT = '\\s*(?:[,.:;–]|(?<!\\p{L})-|-(?!\\p{L}))\\s*'
const LOGS =
  '(?:please |pls )?(?:log|note|record)(?: down)? (?:that )?(?:(?:i|we)(?: have| just)? called|(?:a|my|the) (?:phone )?call (?:to|with)) (?:the lead )?'
const SPOKE = "(?:(?:i|we|just|have)(?:['’]ve)? )*(?:called|phoned|rang|(?:spoke|talked) (?:to|with)) "
const WITH_LEAD = `${LEAD}(?: (?:from|at) [^,.:;–-]{2,60}?)?`

/**
 * "Log that I called City Hospital, they want 200 scrubs and a quote by Sunday"; "I called Rubel, he wants a day off" is about no lead
 */
const WANTS_SOMETHING = new RegExp(
  `^(?:${LOGS}|${SPOKE}the lead )${WITH_LEAD}(?:${NEXT}|\\s+and\\s+)(?<note>(?:he |she |they )?(?:wants?|needs?|asks?(?:ed)? for|would like) .+)$`,
  'isu',
)

/** "Called Nasrin, she wants a price for 150 uniforms, call her again on Sunday": both that they spoke, and when they do again */
const CALLS_AGAIN = new RegExp(
  `^(?:${LOGS}|${SPOKE}(?:the lead )?)${WITH_LEAD}(?:${NEXT}|\\s+and\\s+)(?:(?<note>.+?)(?:${NEXT}|\\s+and\\s+))?(?:(?:i['’]ll|i will|i (?:have|need) to|please|so) )*(?:call|phone|ring|try) (?:(?:him|her|them|it)(?: (?:again|back))?|again|back) (?:on )?${DAY_AND_TIME}`,
  'isu',
)
const CALLED_IN_BANGLA =
  '(?:ke|কে) (?:call|phone|কল|ফোন) (?:korsi|korlam|kor[e]?chh?i|di[sc]h?i|dilam|diyechh?i|করেছি|করছি|করলাম|দিয়েছি|দিছি|দিলাম)[,.।]\\s*'
const WANTS_SOMETHING_IN_BANGLA = new RegExp(
  `^(?:ami |আমি )?${LEAD} ?${CALLED_IN_BANGLA}(?<note>.+ (?:cha[iy]\\S*|lagbe|চা[য়ই]\\S*|লাগবে|(?<!(?:pore|পরে) )(?:dekhbe|দেখবে)|n[ei]be|kinbe|ন[েি]বে|কিনবে)n?)[\\s.।]*$`.normalize(
    'NFKC',
  ),
  'isu',
)
/** "Noor Fashion ke call korsi, bolse pore janabe, note rakho": what came of it, they are asked */
const TOLD_IN_BANGLA = new RegExp(
  `^(?:ami |আমি )?${LEAD} ?${CALLED_IN_BANGLA}(?<note>.+)$`.normalize('NFKC'),
  'isu',
)
const CALLS_AGAIN_IN_BANGLA = new RegExp(
  `^(?:ami |আমি )?${LEAD} ?${CALLED_IN_BANGLA}(?:(?<note>.+?)[,.।]\\s*)?(?:(?:(?:s?he|uni|tini|o|উনি|তিনি|সে) )?(?:bol[a-z]+|বল\\S+) )?(?:abar |আবার )?(?<day>\\S+(?: \\S+)??) (?:abar |আবার )?(?:call|phone|কল|ফোন) (?:korbo|dibo|debo|(?:korte|dite)(?: hobe| bol[a-z]+)?|করবো?|দিবো?|দেবো?|(?:করতে|দিতে)(?: হবে| বল\\S+)?)[\\s.।]*$`.normalize(
    'NFKC',
  ),
  'isu',
)

/** "Mark Golam Mostafa as lost, price too high": a lead closes with the call in which they said so, and a lost laptop is none. */
const LOST = [
  `^(?:please )?(?:mark|set|move|put|close) (?:the lead )?(?!(?:the|an?|my|our|his|her|their|this|that|it)\\b)${LEAD} (?:as|to) lost(?:${NEXT}|\\s+because\\s+)(?<reason>.+?)[\\s.!]*$`,
  `^${LEAD} ?(?:ke|কে) (?:lost|লস্ট) (?:(?:kore|করে) )?(?:kor|d|কর|দ)[\\p{L}\\p{M}]+${NEXT}(?<reason>.+?)[\\s.!।]*$`,
  `^${LEAD} (?<reason>(?:ar |আর )?(?:kinbe|n[ei]be|agrohi|interested|raji|কিনবে|ন[িে]বে|আগ্রহী|রাজি)n? (?:na|no[iy]|না|নয়|নন))${NEXT}(?:or |ওর )?(?:lead|লিড) ?(?:ta|টা)? (?:bondho|close|বন্ধ|ক্লোজ) (?:(?:kore|করে) )?(?:kor|d|কর|দ)[\\p{L}\\p{M}]+[\\s.!।]*$`,
].map(said => new RegExp(said.normalize('NFKC'), 'isu'))

/**
 * "Called Azad, he wants to see samples", "… interested, sample dekhte chay": what stands behind whom they called and what came of
 * it. When to call again is no part of it.
 */
function whatTheySaid(text: string) {
  // a whole letter is no call that somebody tells of, and is slow to take apart
  if (text.length > LONGEST_TOLD) return undefined
  const [, ...parts] = text.split(NEXT_PART)
  const said = parts.filter(part => part && ![IS_OUTCOME, CLOSES, LOGS_IT].some(way => way.test(part)))
  const [first, last] = [said[0], said.at(-1)]
  return first && last ? text.slice(text.indexOf(first), text.lastIndexOf(last) + last.length) : undefined
}
const LONGEST_TOLD = 1000
const NEXT_PART = new RegExp(`\\s*[,;:।–]\\s+|(?<!\\b${TITLE})\\.\\s+|\\s+-\\s+`, 'iu')
/** "He did not pick up, log it", "…, note rakho" */
const LOGGED = [
  '(?:please |pls )?(?:log|note|save|record)(?: down)?(?: (?:it|this|that|(?:a|the|my) call))*',
  '(?:(?:eta|eita|call ?ta|এটা|কলটা) )?(?:note|log|likhe|tuke|নোট|লগ|লিখে|টুকে)(?: (?:kore|করে))? (?:rakh|kor|d|রাখ|কর|দ)[\\p{L}\\p{M}]+',
].join('|')
const LOGS_IT = new RegExp(`^(?:${LOGGED})[\\s.!।]*$`.normalize('NFKC'), 'iu')
const LOGGED_BEHIND = new RegExp(`[,.;।]\\s*(?:${LOGGED})[\\s.!।]*$`.normalize('NFKC'), 'iu')
const IS_OUTCOME =
  /^(?:(?:s?he|they|it|was|is|are|he's|she's|but|and|phone|not|very) )*(?:interested|no fit|unqualified|no answer|no response|(?:did ?n[o']?t|didn’t) (?:answer|pick up)|(?:nobody|no ?one) (?:answered|picked up|(?:was|is) there)|busy|switched off|phone off|off|wrong number|said no|agrohi|আগ্রহী|ব্যস্ত|ফোন বন্ধ|ভুল নম্বর|dhore na[i]?|ধরেনি|ধরে নাই|(?:call|try) (?:back|again|him|her|them)\b.*|(?:abar|পরে|আবার) .*)[\s.!।]*$/iu

/** Whoever is to be called again may not have been reached at all; somebody who "was busy" said so. */
const NOT_SPOKEN: [keyof typeof OUTCOMES, RegExp][] = (
  [
    [
      'no answer',
      "no (?:answer|response|reply)|(?:nobody|no ?one) (?:answered|picked|was|is)|(?:did ?n[o'’]?t|did not|not) (?:answer|pick|respond)\\p{L}*|(?:dho?re|ধরে) ?(?:na|ni|না|নি)[\\p{L}\\p{M}]*|(?:ধরেনি|ধরেনাই)",
    ],
    [
      'busy',
      '^(?:(?:the |his |her |their )?(?:line|phone|number) (?:was |is )?)?busy$|cut (?:the call|me off)',
    ],
    ['switched off', '(?:switched|turned|phone|number)(?: (?:is|was))? off|(?:phone|ফোন) (?:bondho|বন্ধ)'],
  ] as const
).map(([outcome, said]) => [
  outcome,
  new RegExp(`(?<![\\p{L}\\p{M}])(?:${said})(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'iu'),
])

/** "Nur Jahan didn't pick up, close the lead", "… lead ta bondho koro" */
const CLOSES = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:clos(?:e|ing) (?:it|this|that|the lead|(?:his|her|their) lead|(?:him|her|them))|(?:lead|লিড) ?(?:ta|টা|ti|টি)? ?(?:bondho|bond|band|close|বন্ধ|ক্লোজ) (?:kor|kore|কর|করে)[\\p{L}\\p{M}]*)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)
const STAYS_OPEN =
  'This logs the call alone, and the lead stays open. It closes with a call after which they aren’t interested, or by itself after enough tries without an answer.'

const NOT_REACHED: Outcome[] = ['na', 'busy', 'off', 'wrong']

export const logCallSkill = skill({
  name: 'lead_call_log',
  title: 'Log a call with a lead',
  module: 'leads',
  by: 'legacy:apiLogCall',
  asked: [
    'Log a call with the lead {lead}: {outcome}',
    'I called the lead {lead}: {outcome}',
    'I spoke with the lead {lead}: {outcome}',
    'I talked to the lead {lead}: {outcome}',
    'Log my call to {lead}, {outcome}',
    '{lead} is {outcome}, close the lead',
    'The lead {lead} is not answering',
    '{lead} লিডকে কল করেছি: {outcome}',
  ],
  hears(text) {
    const again = (CALLS_AGAIN.exec(text) ?? CALLS_AGAIN_IN_BANGLA.exec(text))?.groups
    if (again) {
      const { note = '', ...rest } = again
      const unheard = NOT_SPOKEN.find(([, said]) => said.test(note))?.[0]
      return {
        ...rest,
        outcome: unheard ?? 'call back',
        ...(note && !(unheard && IS_OUTCOME.test(note)) && { note }),
      }
    }
    const lost = LOST.map(said => said.exec(text)?.groups).find(Boolean)
    if (lost) return { ...lost, outcome: 'not interested' }
    const told = text.replace(LOGGED_BEHIND, '')
    const { lead, note } = (WANTS_SOMETHING.exec(told) ?? WANTS_SOMETHING_IN_BANGLA.exec(told))?.groups ?? {}
    if (lead && note) return { lead, note, outcome: 'interested' }
    const unsure = told === text ? undefined : TOLD_IN_BANGLA.exec(told)?.groups
    return unsure && !NOT_SPOKEN.some(([, said]) => said.test(unsure.note ?? '')) ? { ...unsure } : undefined
  },
  takes: {
    lead: needed(someName('name, business or phone number of a lead', ['leads']), 'Which lead?'),
    outcome: needed(
      oneOf('what came of the call', {
        interested: ['interested', 'আগ্রহী'],
        'call back': ['call back', 'call again', 'পরে কল'],
        'not interested': ['not interested', 'said no', 'আগ্রহী না'],
        'no fit': ['no fit', 'unqualified'],
        'no answer': [
          'no answer',
          'nobody picked up',
          'nobody answered',
          'did not answer',
          'did not pick up',
          'didnt pick up',
          'dhore nai',
          'dhore na',
          'ধরেনি',
          'ধরে নাই',
        ],
        busy: ['busy', 'cut the call', 'ব্যস্ত'],
        'switched off': ['switched off', 'phone off', 'ফোন বন্ধ'],
        'wrong number': ['wrong number', 'ভুল নম্বর'],
      }),
      'What came of the call?',
    ),
    note: { ...someText('what was said'), aside: whatTheySaid },
    reason: someText('why they are not interested or no fit, as the company calls it'),
    day: someDay('when to call back, where they said so'),
    time: someForm('the time of day to call back', ANY_TIME_OF_DAY),
    close: someForm('only where they want the lead closed as well, in their words', CLOSES),
  },
  async run(work, { lead: typed, outcome: said, note = '', reason, day, time, close }) {
    const lead = await oneLead(work, typed)
    const outcome = OUTCOMES[said]
    const { lists } = await openLeads(work)
    const lost = outcome === 'not' || outcome === 'unq' ? reasonOf(lists.lost, outcome, reason) : undefined
    if (outcome === 'cb' && !day)
      throw new Unclear('day', { question: 'On which day do they want to be called back?', options: [] })
    const isOver = lost !== undefined || outcome === 'wrong'
    const callBackAt = day && !isOver ? await callTime(work, day, time) : undefined
    const callBack = parseBdDateTime(callBackAt)
    return {
      ...(close && !isOver && { text: STAYS_OPEN }),
      acts: [
        act(
          'legacy:apiLogCall',
          [
            lead.id,
            {
              ...{ outcome, note, lost, callBackAt, profile: {}, noSend: true },
              reached: NOT_REACHED.includes(outcome) ? 'no' : 'yes',
              startedAt: formatBdDateTime(wallTimeOf(work.now)),
              ...(outcome === 'int' && callBackAt && { next: 'cbset' as const }),
            },
          ],
          {
            title: `Log a call with ${lead.name}: ${said}`,
            details: [
              { k: 'Lead', v: lead.name },
              { k: 'What came of it', v: said },
              ...(lost ? [{ k: 'Why', v: lost }] : []),
              ...(callBack && day
                ? [{ k: 'Call back', v: `${shortDay(day, true)}, ${clockText(callBack)}` }]
                : []),
              ...(note ? [{ k: 'Note', v: note }] : []),
            ],
            show: { page: 'leads.lead', params: { id: lead.id } },
          },
        ),
      ],
      isWritten: true,
    }
  },
})

/** Closed leads are counted by the company's own reasons. */
function reasonOf(all: string[], outcome: 'not' | 'unq', typed = '') {
  const reasons = reasonsAfter(outcome, all)
  const found = reasons.find(reason => normText(reason) === normText(typed))
  if (found) return found
  throw new Unclear('reason', {
    question: outcome === 'unq' ? 'Why are they no fit?' : 'Why did they say no?',
    options: reasons.map(label => ({ label })),
  })
}
