/*
 * Recognizes questions about those who were never late or absent, and answers them. NEVER_SO only
 * says whether a text asks in that way; it is normalized to NFKC, so the text must be as well
 * before it is tested. neverSo then takes the days, the matter and the group, gets one page of
 * people with their totals from rankedHours, and keeps those whose totals fit.
 */
import { joinNames } from '../../../model/names'
import { LONGEST_PAGE } from '../../../model/page'
import { daysText, plural, pluralWord } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import type { Group, Work } from '../../kernel/skill'
import { rankedHours } from './ranked-hours'

/**
 * Stands in for \b, which doesn't count Bangla letters as parts of a word. Marks are ruled out
 * along with letters, because a Bangla vowel sign is a mark and would otherwise let a match stop
 * in the middle of a word.
 */
const WITHOUT_END = '(?![\\p{L}\\p{M}])'

/**
 * "Who has no late?", "kar kono late nai", "কে একদিনও দেরি করেনি": of whom it isn't so. "Did nobody come late?" asks for those who
 * did, as does "who wasn't on time?".
 */
export const NEVER_SO = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${[
    "(?:(?:no|not|never|without|zero)|(?:was|is|has|have|did|do|does|were|are)n['’]?t)(?: (?:a|an|any|been|be|come|came|once|single|day|days|ever|marked))* (?:late|absen(?:t|ce)s?)",
    // "who came on time every day?"
    "(?:who|which|how many)(?: (?!not |never |hardly |rarely )(?!\\S*n['’]?t )[^\\s,;?]{1,20}){1,5}? (?:on|in) time",
    // "who had the best attendance?", "kar hajira sobcheye bhalo?"
    '(?:best|perfect|full) attendance',
    '(?:hajira|attendance|হাজিরা) (?:sh?obch[ea]y[ea] |সবচেয়ে )?(?:bh?alo|ভালো?)',
    '(?:time|sh?omoy|টাইম|সময়) ?(?:moto|মতো?) [\\p{L}\\p{M}]+(?![\\p{L}\\p{M}]| ?(?:nai|nei|ni|na|নাই|নেই|নি|না)(?![\\p{L}\\p{M}]))',
    '(?:late|deri|absent|onupost?hit)(?: (?:kor|ho|th?ak|dey?|a[isc]?)[a-z]*?| (?:ch|s)h?ilo)? ?(?:nai|nei|ni|na)',
    '(?:লেট|দেরি|অনুপস্থিত|অ্যাবসেন্ট|এবসেন্ট)(?: (?:কর|হ|থাক|দে|আস)[\\p{L}\\p{M}]*?| ছিলে?ন?)? ?(?:নাই|নেই|নি|না)',
  ].join(
    '|',
  )})${WITHOUT_END}(?<!(?<![\\p{L}\\p{M}])(?:keu|কেউ|no ?(?:body|one)|any ?(?:body|one))${WITHOUT_END}.*)`.normalize(
    'NFKC',
  ),
  'iu',
)

/** Those who came to work then, and were never late or absent. */
export async function neverSo(
  work: Work,
  { from, to, label }: { from: string; to: string; label: string },
  about: 'late' | 'absent' | 'both',
  group: Group | undefined,
) {
  // Asked for with the lowest counts first, so that a list cut at the limit still begins with the
  // people looked for. For “both” the order goes by late alone, and the filter below sees to
  // absence.
  const { items } = await rankedHours(
    work,
    { from, to },
    { by: about === 'absent' ? 'absent' : 'late', down: false, group, limit: LONGEST_PAGE },
  )
  // Nobody passes by merely staying away: a day on time or a day attended is needed too. Somebody
  // with 1 day attended and on time, 0 late and 2 absent passes for “late”, but not for “absent”
  // or “both”.
  const found = items.filter(
    ({ totals }) =>
      (about === 'absent' || (totals.onTime && !totals.late)) &&
      (about === 'late' || (totals.attended && !totals.absent)),
  )
  // Without a group the label stands alone, with no stray space before it.
  const then = [group?.label, label].filter(Boolean).join(' ')
  const what = about === 'both' ? 'late or absent' : about
  if (!found.length) return { text: `Everybody who came was ${what} ${then}, as far as you can see.` }
  // A full page may have left people out, so the number is then given as a lower bound.
  const count = `${items.length < LONGEST_PAGE ? '' : 'At least '}${plural(found.length, 'person', 'people')}`
  return {
    text: [
      `${count} ${pluralWord(found.length, 'was', 'were')} never ${what} ${then}, as far as you can see:`,
      ...pointsOf(
        found,
        ({ id, name, totals: { attended, absent, late } }) =>
          `${work.person(id, name)}: ${joinNames([`came on ${daysText(attended)}`, ...(absent ? [`absent on ${daysText(absent)}`] : []), ...(late ? [`late on ${daysText(late)}`] : [])])}`,
        work.link('Attendance', 'time.attendance'),
      ),
    ].join('\n'),
    found: count,
  }
}
