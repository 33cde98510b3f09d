import { latinDigits } from '../../../model/bangla-digits'
import { firstDayIn } from './after-answer/day-told'

/** "Most urgent first", "by due date", "the biggest first": in which order they want to have it */
export const ORDER =
  '(?:the )?(?:(?:most|least) )?(?:(?<word>urgent)|recent|expensive|important|oldest|newest|latest|earliest|soonest|biggest|largest|highest|longest|smallest|lowest|shortest)(?: ones?)? first'

const BY_DAY = /urgent|oldest|earliest|soonest/i
const BY_DAY_DOWN = /recent|newest|latest/i
const BY_FIGURE = /smallest|lowest|shortest/i

/** Whether an answer lists all in the order that they want, so that nothing has to be said about it. */
export function isSorted(asked: string, answer: string, today: string) {
  if (!/ first$/i.test(asked)) return false
  const points = pointsIn(answer)
  const isByDay = BY_DAY.test(asked) || BY_DAY_DOWN.test(asked)
  const told = points.map(point => (isByDay ? firstDayIn(point, today) : figureTold(point)))
  const isDown = isByDay ? BY_DAY_DOWN.test(asked) : !BY_FIGURE.test(asked)
  return told.every((one, place) => {
    const before = told[place - 1]
    if (one === undefined) return false
    return before === undefined || (isDown ? before >= one : before <= one)
  })
}

export const pointsIn = (answer: string) => answer.split('\n').filter(line => line.startsWith('- '))

const figureTold = (point: string) => {
  const [figure] = /(?<=৳|\*\*)[\d,.]+|(?<=: )[\d,.]+/.exec(latinDigits(point)) ?? []
  return figure === undefined ? undefined : Number(figure.replaceAll(',', ''))
}
