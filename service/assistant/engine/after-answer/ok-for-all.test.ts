/*
 * Checks that “both” is turned down with a count when three requests were listed, and passes when
 * there were two.
 */
import { expect, test } from 'vitest'
import { bothOfMore } from './ok-for-all'

const listed = (...who: string[]) => ({
  skills: [],
  messages: [
    { who: 'person' as const, text: 'who wants leave' },
    { who: 'skill' as const, use: 'a', text: who.map(one => `- [${one} asks for leave](time:1)`).join('\n') },
    { who: 'person' as const, text: '' },
  ],
})

test.each(['approve both', 'ok, reject both of them please', 'duitai approve koro', 'দুইটাই অনুমোদন করো'])(
  '“%s” names nobody of three',
  text => {
    expect(bothOfMore(listed('Sumi', 'Hasina', 'Rubel'), text)).toContain('There are 3')
    // Two listed requests leave no doubt who is meant, so there is nothing to say.
    expect(bothOfMore(listed('Sumi', 'Hasina'), text)).toBe('')
  },
)
