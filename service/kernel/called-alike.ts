import { firstName } from '../../model/names'
import { soundsOf } from './store/heard'
import { wordsIn } from './store/letters'

/** Nobody writes their name in one way only, or in one script: what one is called by is heard in the other. */
export const areCalledAlike = (one: string, other: string) => isCalledIn(one, other) || isCalledIn(other, one)

const isCalledIn = (name: string, other: string) => heard(other).includes(heard(firstName(name))[0] ?? '')
const heard = (name: string) => wordsIn(name).map(word => soundsOf(word)?.sounds ?? word)
