/*
 * Tells after how many unanswered calls a lead is closed and, where one lead is named, how many
 * calls it has left. A question is tried first against the forms about leads in general, then
 * against those that capture a name. The limit comes from the setup that openLeads returns, the
 * lead from a lookup of the typed name.
 */
import { triesMade } from '../../../model/leads/lead'
import { plural } from '../../../model/words'
import { withoutAddressing, writtenSo } from '../../assistant'
import { skill, someName } from '../../kernel/skill'
import { linkTo, openLeads } from './find-lead'

export const leadTries = skill({
  name: 'lead_tries',
  title: 'Look how often a lead is called who never answers',
  module: 'leads',
  by: 'leads.find.list',
  asked: [
    'After how many calls without an answer is a lead closed?',
    'How often do we call a lead who never answers?',
    'How many more times should I try to call the lead {lead}?',
    'কতবার ফোন না ধরলে লিড বন্ধ হয়?',
    '{lead} লিডকে আর কতবার কল করার চেষ্টা করব?',
  ],
  // General forms go first and give empty values, so their words are not taken for a name. A text
  // that fits neither list gives undefined.
  hears(text) {
    if (OF_ANY.some(form => form.test(text))) return {}
    const lead = OF_ONE.map(form => form.exec(text)?.groups?.lead).find(Boolean)
    return lead ? { lead: withoutAddressing(lead) } : undefined
  },
  takes: { lead: someName('name, business or phone number of the lead, where they name one', ['leads']) },
  // Only a single open lead gets its own count. No name, no match, several matches or a closed
  // lead leave the rule alone as the answer.
  async run(work, { lead: typed }) {
    const { maxTries } = (await openLeads(work)).setup
    const rule = `A lead that never answers is closed after **${plural(maxTries, 'call')}**.`
    const [lead, ...others] = typed ? await work.ask('leads.find.list', typed) : []
    if (!lead || others.length || lead.closed) return { text: rule }
    const made = triesMade(lead)
    // With a limit of 5 and 3 calls made, 2 are left. With 7 made the difference is -2, which is
    // held at 0 and told as “no more”.
    const left = Math.max(0, maxTries - made)
    const name = `${linkTo(work, lead)}${lead.biz && ` (${lead.biz})`}`
    return {
      text: [`${name}: ${made} made, **${left || 'no'} more** to go.`, rule].join('\n'),
      isWritten: true,
    }
  },
})

const UNANSWERED =
  "(?:no answer|without (?:an? )?answer|unanswered|(?:\\p{L}*n['’]?t|not|never|nobody|no ?one) (?:answer|pick|reach)\\p{L}*)"
const OF_ANY = [
  `^(?:after )?how (?:many (?:times|calls|tries|attempts)|often)(?!\\p{L})[^?]*(?<!\\p{L})(?:${UNANSWERED}[^?]*|leads? (?:is |gets? |are )?closed?s?)[^\\p{L}]*$`,
  '^(?:lead |লিড )?(?:kot[ao]|koy|কত|কয়) ?(?:bar|বার) (?:(?:call|phone|ফোন|কল) )?(?:na|না) (?:dhorle|ধরলে) (?:lead|লিড) ?(?:ta|টা)? (?:bondho|close|বন্ধ|ক্লোজ)[^?]*[^\\p{L}\\p{M}]*$',
].map(form => writtenSo(form))
const MORE_TRIES =
  '(?:a?r|আর) (?:kot[ao]|koy|কত|কয়) ?(?:bar|বার) (?:(?:call|phone|কল|ফোন) )?(?:(?:korar|করার) )?(?:ch[ea]sh?ta|try|call|phone|চেষ্টা|ট্রাই|কল|ফোন) (?:kor|d|কর|দ)[\\p{L}\\p{M}]*'
/**
 * The first form refuses “a”, “any” or “someone” where the name would stand.
 */
const OF_ONE = [
  '^how (?:many (?:more )?times|often) (?:should|do|must|can) (?:i|we) (?:still |have to |need to )*(?:try|call|ring)(?: to (?:call|reach))? (?!(?:a|any|some)(?!\\p{L})|(?:some|any)(?:one|body))(?:the lead )?(?<lead>[^?,]{3,50}?)(?: again)?[^\\p{L}]*$',
  `^(?<lead>[^?,]{3,50}?) (?:(?:\\d+|ek|dui|tin|char|pa[n]?ch|[১-৯]|এক|দুই|তিন|চার|পাঁচ) ?(?:bar|বার) )?(?:call|phone|ফোন|কল) (?:dhore?|ধরে?) ?(?:na?i|ni|নি|নাই)[\\s,.;।]+${MORE_TRIES}[^\\p{L}\\p{M}]*$`,
  `^(?<lead>[^?,]{3,50}?) ?(?:ke|কে) ${MORE_TRIES}[^\\p{L}\\p{M}]*$`,
].map(form => writtenSo(form))
