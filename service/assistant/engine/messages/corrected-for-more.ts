/*
 * Handles a reply that corrects the message just written and names more people for it. The text is
 * split into what was said and whom to tell, and each half is read again by itself: the first as a
 * correction, the second as “tell …”. The corrected uses come first, then one for each further
 * reader. An empty list means that the reply isn't of this kind.
 */
import { isSameName } from '../../../../model/names'
import { isJustBefore } from '../after-answer/how-it-stands'
import { lastSkill } from '../after-answer/last-used'
import { otherThan } from '../cards/corrections'
import { rightIn } from '../cards/what-is-right'
import type { Use } from '../engine'
import { comparable } from '../reading/read-words'
import { toUse } from '../reading/slots-of'
import { inSpan } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { beginsWish } from './end-of-message'
import { AND } from './not-for'
import { writesToOthers } from './says-nothing'

/** "Tell Nusrat we need 12 machines", "15 machines, and also tell Rubel", "১৫টা মেশিন, রুবেলকেও বলো": both read what is right. */
export function correctedForMore(thinking: Thinking): Use[] {
  const { turn, last, asked, asIf, read } = thinking
  const skill = lastSkill(thinking)
  if (!skill?.takes.who || !writesToOthers(skill) || !isJustBefore(turn, last)) return []
  const text = comparable(asked.text).trim()
  const { said = '', whom = '' } = ALSO_TO.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
  if (!whom) return []
  // "tell Tanvir I told Nusrat and Rubel" is a message of its own
  const isToOther = read(said).people.some(({ text }) => !isSameName(text, String(last?.values.who)))
  if (isToOther && beginsWish(said)) return []
  const request = read(`tell ${whom}`)
  const others = request.people
  // "… and will help her" names nobody who is to read it
  const isWhom = request.words.every(word => inSpan(request, word) || TELLS_WHOM.test(word.typed))
  // The names as typed set the least number of people to be found. With fewer, one of them wasn't
  // understood, and the whole is dropped rather than leaving somebody out.
  if (!isWhom || others.length < whom.split(AND).length) return []
  // “15 machines, and also tell Rubel” is read here as “no, 15 machines”, unless `rightIn` finds a
  // narrower part.
  const corrected = otherThan(asIf(`no, ${rightIn(said) || said}`))
  const right = corrected.find(use => use.skill === skill.name)
  return right ? [...corrected, ...others.map(({ text: who }) => toUse(skill, { ...right.values, who }))] : []
}

const TELLS_WHOM = writtenSo('^(?:tell|the|and|n|ar|ebong|আর|ও|এবং)$')
/**
 * Without “?” in it, a question can't pass for a correction.
 */
const SAID = '^(?<said>[^?]{1,80}?)[\\s,;.।]+'
const SAID_APART = '^(?<said>[^?]{1,80})[,;.।]\\s*'
const WHOM = '(?<whom>[\\p{L}\\p{M}]+(?:(?:,| &)? [\\p{L}\\p{M}]+){0,4}?)'
const TELL = '(?:(?:tell|inform|message|msg|text|let) )?(?:to )?'
const BOLO =
  '(?: (?:eta |এটা )?(?:bol(?:o|en|un|e d\\S+)|jan(?:ao|an|iye d\\S+)|বল(?:ো|েন|ুন|ে দ\\S+)|জান(?:াও|ান|িয়ে দ\\S+)))?'
/**
 * The first form that fits wins. Forms without a joining word need a comma or stop before the
 * name, and “too” or its like behind it.
 */
const ALSO_TO = [
  `${SAID}(?:(?:and|also|plus|n) )+${TELL}${WHOM}(?: (?:know|too|also|as well|please|pls))*`,
  `${SAID_APART}${TELL}${WHOM}(?: know)? (?:too|also|as well)`,
  `${SAID}(?:ar|r|ebong|আর|এবং) ${WHOM} ?(?:ke|কে)(?: ?[oও])?${BOLO}`,
  `${SAID_APART}${WHOM} ?(?:ke ?o|কে ?ও)${BOLO}`,
].map(form => writtenSo(`${form}[^\\p{L}\\p{N}]*$`))
