import { wantsItDone } from '../learned'
import { BETWEEN } from './question-alone'
import type { Request } from './read-request'
import type { SkillIndex } from './skill-index'
import { tellsToChange } from './wishes'
import { writtenSo } from './written-so'

export const isWish = (index: SkillIndex, request: Request) =>
  isOrder(request) ||
  (![JUST_ASKS, JUST_NAMES].some(form => form.test(request.text)) && wantsItDone(index, request))

/** "She was late 3 times, write her a warning" */
export const isOrder = ({ text }: Request) => text.split(BETWEEN).some(text => tellsToChange({ text }))

/** "Late today?" wants nothing done, as "can you approve it?" does. */
const JUST_ASKS =
  /^(?!.*(?:\b(?:can|cn|could|would|will|please|pls|plz|par(?:b\S*|en|o))\b|পার)).{1,30}\?\s*$/iu

/** "Lipi's leave", "lipi er chuti": that is approved and declined as well, and nothing here says so. */
const JUST_NAMES = writtenSo("^[\\p{L}\\p{M}]+(?:['’]s| er|ের| এর) [\\p{L}\\p{M}]+[\\s.!।]*$")
