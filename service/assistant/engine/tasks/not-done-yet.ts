/*
 * Stops a change when the message says the work is nearly, partly or not yet done. A pattern finds
 * that phrase, then the uses already read, or the nearest skills if there are none, decide whether
 * anything would have been changed. An empty list means there is no objection.
 */
import { changes } from '../changes'
import type { Piece, Use } from '../engine'
import { asks, comparable } from '../reading/read-words'
import type { Thinking } from '../thinking'
import { nearest } from '../unsure'

/** "I almost finished OFF-4", "I thought it was paid", "pray shesh": nobody wants that noted as done. */
export function answerToNotDone(thinking: Thinking, uses: Use[]): Piece[] {
  const { call, turn, request } = thinking
  const [said] = NOT_DONE.exec(request.text) ?? []
  if (!said || request.isQuestion || request.words.some(asks)) return []
  // "Tell Nusrat that it is almost done" is hers to read
  const isWritten = ({ values }: Use) =>
    Object.values(values).some(value => comparable(String(value)).includes(said))
  // A use that carries the phrase in one of its values is dropped here: in "comment on OPS-1:
  // almost done" the words are the comment itself, so nothing is left to object to.
  const meant = uses.length
    ? turn.skills.filter(({ name }) => uses.some(use => use.skill === name && !isWritten(use)))
    : nearest(thinking)
  return meant.some(skill => changes(call, skill))
    ? [{ text: "That doesn't sound done yet, so I changed nothing. Tell me once it is." }]
    : []
}

const DONE =
  '(?:done|finish(?:ed)?|complet(?:ed?|ing)|paid|approved|sent|ready|closed|sorted|fixed|filed|submitted|through)'
const DONE_IN_BANGLA = '(?:sh?esh|done|complete|hoye|শেষ|ডান|হয়ে)'
/**
 * "Shesh korte parbo na" matches through the last alternative, "finished most of" through the
 * second. The lookarounds keep a match from starting or ending inside a longer word.
 */
const NOT_DONE = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${[
    `(?:almost|nearly|mostly|partly|half|not quite|practically) (?:\\p{L}+ )?${DONE}`,
    `${DONE} (?:with )?(?:almost|nearly|most|half|part|some|a part) (?:of|all)`,
    `i (?:thought|hoped|assumed|believed) (?:that )?.{1,80} (?:was|were|is|are|had been) ${DONE}`,
    `(?:pr[ao]+[yie]|ordhek|প্রায়|অর্ধেক) (?:\\S+ )?${DONE_IN_BANGLA}`,
    '(?:sh?esh|done|শেষ|ডান) (?:(?:ho[yi]e?|kor[ia]|kor[ta]e par(?:[ia]|bo?)|hobe|হয়|করি|করতে পার(?:ি|বো?)|হবে) ?(?:nai|ni|na|নি|নাই|না)|(?:hoye|হয়ে) (?:jab[eo]|যাবে))',
  ].join('|')})(?![\\p{L}\\p{M}])`.normalize('NFKC'),
  'iu',
)
