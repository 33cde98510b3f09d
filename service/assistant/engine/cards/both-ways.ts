import { changes } from '../changes'
import type { Piece, Use } from '../engine'
import { asks } from '../reading/read-words'
import type { Thinking } from '../thinking'

/**
 * "Approve Rokeya's leave, reject Sumi's": where only one of both is understood, it may be taken for the wrong one, so neither is
 * prepared.
 */
export function answerToBothWays({ call, turn, request }: Thinking, uses: Use[]): Piece[] {
  const { text, words, isQuestion } = request
  if (uses.length > 1 || isQuestion || words.some(asks) || !APPROVES.test(text) || !declines(text)) return []
  const isMeant = uses.every(({ skill, values }) => {
    const isChange = turn.skills.some(one => one.name === skill && changes(call, one))
    // "Tell Imran to approve the leave and reject the certificate"
    return isChange && !Object.values(values).some(value => declines(String(value)))
  })
  return isMeant
    ? [
        {
          text: 'One at a time, please: I prepared nothing yet. Tell me first what to approve, and then what to decline.',
        },
      ]
    : []
}

export const declines = (text: string) => DECLINES.test(text)

const [APPROVES, DECLINES] = [
  'approve|accept|allow|grant|onumodon|অনুমোদন|অ্যাপ্রুভ|এপ্রুভ|মঞ্জুর',
  'reject|decline|refuse|deny|turn down|batil|বাতিল|রিজেক্ট|নাকচ|প্রত্যাখ্যান',
].map(verbs => new RegExp(`(?<![\\p{L}\\p{M}])(?:${verbs})(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'iu')) as [
  RegExp,
  RegExp,
]
