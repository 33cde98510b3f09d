import { wantsItDone } from '../learned'
import { BETWEEN } from './question-alone'
import type { Request } from './read-request'
import type { SkillIndex } from './skill-index'
import { tellsToChange } from './wishes'

/** "She was late 3 times, write her a warning" */
export const isWish = (index: SkillIndex, request: Request) =>
  request.text.split(BETWEEN).some(text => tellsToChange({ text })) ||
  (!JUST_ASKS.test(request.text) && wantsItDone(index, request))

/** "Late today?" wants nothing done, as "can you approve it?" does. */
const JUST_ASKS =
  /^(?!.*(?:\b(?:can|cn|could|would|will|please|pls|plz|par(?:b\S*|en|o))\b|পার)).{1,30}\?\s*$/iu
