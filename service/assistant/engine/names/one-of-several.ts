import { recordOnPage } from '../../../../model/assistant/record-on-page'
import { upperFirst } from '../../../../model/words'
import { WHICH } from '../asked-back'
import type { Piece } from '../engine'
import { saysHim } from '../reading/read-request'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { WHOM_MEANT } from './nobody-known'
import { genderSaid, mayBe } from './spoken-of'

/** "Who was late most?" (three, on 4 days each), "tell her to come in time": they choose whom they mean. */
export function oneOfSeveral({ call, spoken, request }: Thinking): Piece | undefined {
  const { text, people, words } = request
  const tells = [TOLD, TOLD_IN_BANGLA].find(form => form.test(text))
  if (people.length || !spoken || !(tells || words.some(saysHim))) return undefined
  const names = spoken.likely.filter(name => mayBe(call, name, genderSaid(text)))
  if (names.length < 2) return undefined
  if (!tells || names.length > MOST_TO_CHOOSE) return { text: WHOM_MEANT }
  const inPlace = tells === TOLD ? (name: string) => `$1${name}` : (name: string) => `${name} ke`
  return {
    ask: [
      {
        question: WHICH,
        options: names.map(name => ({ label: upperFirst(text.replace(tells, inPlace(name))) })),
      },
    ],
  }
}

/** "Tell her I need it today", as the first that somebody says */
export function tellsNobodyKnown({ turn, asked, request }: Thinking) {
  // as it was said: “oke bolo” may as well be “ok, tell me”
  const text = comparable(turn.messages.at(-1)?.text ?? '').trim()
  return (
    !request.people.length &&
    turn.messages.length === 1 &&
    !(asked.page && recordOnPage(asked.page)) &&
    (TOLD.test(text) || ONLY_TOLD_IN_BANGLA.test(text))
  )
}

const MOST_TO_CHOOSE = 5
const TOLD =
  /^((?:please |pls |and |ok,? )*(?:tell|ask|message|msg|text|inform|remind|let) )(?:him|her)(?!\p{L})/iu
const ONLY_TOLD_IN_BANGLA = writtenSo('^(?:take|[uo]nake|তাকে|[উও]নাকে) (?:bol|jana|বল|জানা)')
const TOLD_IN_BANGLA = writtenSo('^(?:take|oke|ore|unake|onake|তাকে|ওকে|উনাকে|ওনাকে)(?= )')
