import { wantsItDone } from './learned'
import { BETWEEN } from './question-alone'
import type { Request } from './read-request'
import type { SkillIndex } from './skill-index'
import { tellsToChange } from './wishes'

/** "She was late 3 times, write her a warning" */
export const isWish = (index: SkillIndex, request: Request) =>
  request.text.split(BETWEEN).some(text => tellsToChange({ text })) || wantsItDone(index, request)
