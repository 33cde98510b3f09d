/*
 * Turns a sentence addressed to a place or a job into a message for whoever has that job.
 * `toldAtPlace` matches the text against `FORMS`, gives way where the word already names a person
 * or a group, and otherwise looks for it in job titles through `staffCalled`. One match becomes a
 * use of the writing skill and several become a question with at most `MOST` options. With no
 * match it returns undefined.
 */
import { isOutside } from '../../../../model/notices/outsiders'
import { isOnStaff } from '../../../../model/people/person'
import { upperFirst } from '../../../../model/words'
import type { ReadCall } from '../../../kernel/call'
import { mayCall } from '../../../kernel/rights'
import { wordsIn } from '../../../kernel/store/letters'
import { everyone } from '../../../people'
import { WHICH } from '../asked-back'
import type { Piece, Turn } from '../engine'
import { groupNamed } from '../names/groups-named'
import { peopleNamed } from '../names/people-named'
import { comparable } from '../reading/read-words'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import { readersCounted } from './readers-counted'
import { WRITES, whichOfThem } from './those-listed'

/**
 * "Tell the store thread is finished", "buttons are finished, tell the store", "store ke bolo suta shesh": where no team is called so, those
 * whose jobs are. Of several, they choose who reads it.
 */
export function toldAtPlace(call: ReadCall, { skills }: Turn, typed: string): Piece | undefined {
  const counted = readersCounted(typed)
  if (counted) return { text: whichOfThem(counted.many) }
  const {
    order = 'Tell',
    place,
    late = place,
    called = late,
    said,
    before = said,
    behind = before,
  } = FORMS.map(form => form.exec(comparable(typed).trim())?.groups).find(Boolean) ?? {}
  const writes = skills.find(({ name }) => name === WRITES)
  if (!called || !behind || !writes || !mayCall(call, call.me, 'people.dir')) return undefined
  // no customer works here, though somebody's job is “Customer care”
  if (isOutside(`${called}s`)) return undefined
  if (peopleNamed(call, called).people.length || groupNamed(call, called)) return undefined
  // "the night guard" is a job, and no place
  const [, next = '', rest = ''] = (place && /^(\p{L}+) (.+)$/su.exec(behind)) || []
  // In “tell the night guard the gate is open”, the place is “night” and “guard” is tried as part
  // of the title. If somebody has that title, only “the gate is open” is the message; otherwise
  // the search falls back to “night” alone.
  const ofJob = next ? staffCalled(call, `${called} ${next}`) : []
  const [people, what] = ofJob.length ? [ofJob, rest] : [staffCalled(call, called), behind]
  const [only, ...others] = people
  if (!only) return undefined
  if (!others.length) return { use: toUse(writes, { who: only.name, what: what.replace(/^to /i, '') }) }
  const options = people.slice(0, MOST).map(({ name, jobTitle }) => ({
    label:
      place || late
        ? `${upperFirst(order)} ${name} ${/^(?:to|for|if|whether|when|where|what|which|how|why) /i.test(what) ? '' : 'that '}${what}`
        : `${name} ke bolo ${what}`,
    description: jobTitle,
  }))
  return { ask: [{ question: WHICH, options }] }
}
const MOST = 6

/** All whose job begins so, but whoever asks */
function staffCalled(call: ReadCall, typed: string) {
  // Words are compared from the start of the title: “store” fits one that begins with it, but not
  // one where it comes second.
  const job = wordsIn(typed)
  return everyone(call).list.filter(one => {
    const title = wordsIn(one.jobTitle)
    return isOnStaff(one) && one.id !== call.me.id && job.every((word, at) => word === title[at])
  })
}

/**
 * The first form that matches wins. Each names its parts differently, and the defaults in
 * `toldAtPlace` bring them to `called` and `behind`: “buttons are finished, tell the store” sets
 * `late` and `before`, which become those two.
 */
const FORMS = [
  '^(?:(?:please|pls|ok|and)[\\s,]+)*(?<order>tell|inform|notify|ask) (?:the|my(?= \\p{L}+ leader)) (?<place>\\p{L}{4,}(?: (?:manager|keeper|officer|leader)(?!\\p{L}))?) (?:that )?(?!(?:manager|keeper|officer|team|people|staff|guys|leaders|managers|operators|helpers|workers)(?!\\p{L}))(?<said>\\S+ [^?]*)$',
  '^(?<before>[^?]{5,300}?)[\\s,;.]+(?:and |please |pls )*(?:tell|inform|notify) the (?<late>\\p{L}{4,})[\\s.!]*$',
  '^(?<called>[\\p{L}\\p{M}]{4,}?) ?(?:ke|কে) (?:ektu |একটু )?(?:bol(?:o|en|un)|jana(?:o|n)|বল(?:ো|েন|ুন)|জানা(?:ও|ন)) (?:je |যে )?(?<behind>\\S+ [^?]*)$',
].map(form => writtenSo(form))
