import { toThem } from '../../../model/chat/to-them'
import { addDays, shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { givenName } from '../../../model/names'
import { timeText } from '../../../model/time/pattern-words'
import { plural, upperFirst } from '../../../model/words'
import { act, type Found, type Proposal, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

const LATE = /(?<![\p{L}\p{M}])(?:late(?![\p{L}\p{M}])|deri|দেরি|লেট(?!ার))/iu
/** "3 din dhore na bole ashe na", "he hasn't come for two days" */
const ABSENT = new RegExp(
  "(?<![\\p{L}\\p{M}])(?:absent|(?:didn['’]?t|doesn['’]?t|does not|did not|hasn['’]?t|not) (?:come|turn(?:ed)? up|show(?:n|ed)? up)|anuposthit|onuposthit|a(?:sh|s)(?:e|te[cs]h?e|chh?e) ?(?:na|nai|ni)|অনুপস্থিত|আস(?:ে|েন|ছে|তেছে) ?(?:না|নাই|নি))(?![\\p{L}\\p{M}])".normalize(
    'NFKC',
  ),
  'iu',
)
const ASKS_HOW =
  /^(?:(?:and|so|ok)[\s,]+)*(?:how|where|can i|may i|should|who|kivabe|কীভাবে)(?![\p{L}\p{M}])|\?\s*$/iu
/** "…, she left the needle box open", "because he slept on post", "for leaving the line alone" */
const WHAT_THEY_DID =
  /(?:[,:]|(?<!\p{L})(?:because|since|as)(?!\p{L}))\s*(?:because )?(s?he [a-z][^,]{8,})$|(?<!\p{L})for (?!being|coming|an? )([a-z]{3,}ing [^,]{6,})$/iu

/** Why somebody is warned, where it stands beside the wish in words that a letter can say. */
export function whyWarned(text: string) {
  if (ASKS_HOW.test(text)) return undefined
  const [, did, doing] = WHAT_THEY_DID.exec(text) ?? []
  return LATE.exec(text)?.[0] ?? ABSENT.exec(text)?.[0] ?? did ?? doing
}

/** The warning itself, for whoever may give it; nothing where a letter can't say why. */
export async function preparedWarning(
  work: Work,
  { id, name }: { id: string; name: string },
  why: string,
): Promise<Found | Proposal | undefined> {
  if (id === work.me.id || !(await whereOpen(work.ask('warnings.list', id)))?.canWarn) return undefined
  const [isLate, isAbsent] = [LATE, ABSENT].map(said => said.test(why))
  const facts = isLate ? await lateDays(work, id) : isAbsent ? await absentDays(work, id) : []
  if ((isLate || isAbsent) && !facts.length)
    return {
      text: `I prepared no warning: by the records, ${work.person(id, name)} wasn’t ${isLate ? 'late' : 'absent without leave'} in the last ${DAYS} days.`,
    }
  const reason = isLate
    ? `You came late on ${plural(facts.length, 'day')} in the last ${DAYS} days.`
    : isAbsent
      ? `You were absent without leave on ${plural(facts.length, 'day')} in the last ${DAYS} days.`
      : await asTheyRead(work, id, why)
  if (!reason) return undefined
  return {
    acts: [
      act(
        'warnings.issue',
        [{ personId: id, topic: facts.length ? 'attendance' : 'conduct', level: 'written', reason, facts }],
        {
          title: `Send ${name} a written warning`,
          details: [
            { k: 'Who', v: name },
            { k: 'It says', v: reason },
            ...(facts.length ? [{ k: 'Facts', v: facts.join('; ') }] : []),
          ],
          show: { page: 'people.profile', params: { id, part: 'warnings' } },
          weight: 'danger',
          next: 'It is kept on their record. It can be withdrawn on their profile.',
        },
      ),
    ],
  }
}

const DAYS = 30

const lateDays = async (work: Work, person: string) =>
  (await latestDays(work, person)).flatMap(({ d, in: came, lateMin }) =>
    lateMin ? `${shortDay(d, true)}: came at ${timeText(came)}, ${durationText(lateMin)} late` : [],
  )

const absentDays = async (work: Work, person: string) =>
  (await latestDays(work, person)).flatMap(({ d, status, in: came }) =>
    // whoever came for too little of a day to count was there all the same
    status === 'absent' && !came ? `${shortDay(d, true)}: no check-in and no leave` : [],
  )

async function latestDays(work: Work, person: string) {
  const period = { from: addDays(work.today, 1 - DAYS), to: work.today }
  return (await whereOpen(work.ask('time.person.record', person, period)))?.period?.days ?? []
}

/** "She left the box open": “You left the box open.” Where somebody else may be meant, it is left for them to write. */
async function asTheyRead(work: Work, id: string, why: string) {
  const { people } = await work.ask('people.faces')
  const { g = '' } = people.find(one => one.id === id) ?? {}
  const named = people.map(one => ({ name: givenName(one.name), g: one.g }))
  const [only = '', ...others] = toThem(why.replace(/[\s.!]+$/, ''), named, { g, isTold: true })
  if (!only || others.length || /^s?he /i.test(only) || ALSO_DOES.test(why)) return undefined
  return /^you /i.test(only) ? `${upperFirst(only)}.` : `This is about ${only}.`
}

/** "He shouts and swears": only the first would be said as of “you”. */
const ALSO_DOES =
  /^s?he (?:(?:always|often|never|still|also) )?(?!was )\p{L}*[^\P{L}s]s (?:.* )?(?:and|but|or) (?!his )\p{L}*[^\P{L}s]s(?!\p{L})/iu
