import { groupBy } from '../../../../model/group-by'
import { rememberedOf } from '../../../../model/remembered'
import type { ReadCall } from '../../../kernel/call'
import { mayCall } from '../../../kernel/rights'
import { comparable, soundOf, type Word, wordsOf } from '../reading/read-words'
import type { Span } from '../reading/spans'
import { isHeard } from './meant-by-name'

/**
 * "Have Jamuna Stores paid?", "গাজীপুর পাওয়ারের বিল": a firm is called by words of its trade, which say nothing of what is asked, though
 * there are stores here as well. One word alone may be meant for itself.
 */
export function firmsNamed(call: ReadCall, text: string, words: Word[]): Span[] {
  const firms = call.modules.search.flatMap(({ firms, listedBy }) =>
    firms && mayCall(call, call.me, listedBy) ? firmsBySound(firms(call)) : [],
  )
  const spans: Span[] = []
  for (const [place, word] of words.slice(0, MOST_READ).entries()) {
    if (spans.some(({ end }) => end > word.at)) continue
    const lengths = firms
      .flatMap(bySound => bySound.get(soundKey(word)) ?? [])
      .map(own => {
        const end = own.findIndex((one, at) => {
          const said = words[place + at]
          return !said || !isHeard(said, one)
        })
        return end < 0 ? own.length : end
      })
    const length = Math.max(1, ...lengths)
    const last = words[place + length - 1]
    if (last && length > 1) spans.push({ text: text.slice(word.at, last.end), at: word.at, end: last.end })
  }
  return spans
}

const firmsBySound = rememberedOf((names: readonly string[]) =>
  groupBy(
    names.map(name => wordsOf(comparable(name))).filter(({ length }) => length > 1),
    ([first]) => (first ? soundKey(first) : ''),
  ),
)

const soundKey = ({ typed }: Word) => soundOf(typed).sounds.slice(0, 2)

const MOST_READ = 60
