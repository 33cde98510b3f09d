/*
 * Gives sentences to the parser of moved meetings and compares all that it returns, so a part too
 * many fails as well as a missing one.
 */
import { expect, test } from 'vitest'
import { movedMeeting } from './moved-meeting'

// “With Nila” is a person, a name before “meeting” a lead. “Next week” is no day, so it comes back
// apart, and a new meeting yields nothing.
test.each([
  ['kalker meeting ta 3 tay niye jao', { day: 'kalker', time: '3 tay' }],
  ["move tomorrow's meeting with Nila to 4pm", { who: 'Nila', day: "tomorrow's", time: '4pm' }],
  ['reschedule the meeting with Nila on Sunday to Monday', { who: 'Nila', day: 'Sunday', to: 'Monday' }],
  ['move the City Hospital meeting to Sunday 3pm', { lead: 'City Hospital', to: 'Sunday', time: '3pm' }],
  [
    'city hospital er meeting ta shonibar er bodole robibar 3 tay nao',
    { lead: 'city hospital', day: 'shonibar', to: 'robibar', time: '3 tay' },
  ],
  ['meeting with dr mehedi moved to monday 3pm', { lead: 'dr mehedi', to: 'monday', time: '3pm' }],
  ['the City Hospital meeting has to be Sunday instead, same time', { lead: 'City Hospital', to: 'Sunday' }],
  ['move my meeting with Nila to next week', { who: 'Nila', during: 'next week' }],
  ['set up a meeting with Nila tomorrow at 3', undefined],
])('“%s” moves %j', (text, moved) => expect(movedMeeting(text)).toEqual(moved))
