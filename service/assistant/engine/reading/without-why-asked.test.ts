/*
 * Checks that questionBeforeWhy keeps just the question where the rest merely says why it is
 * asked, and leaves the text whole where the rest wants something sent or done.
 */
import { expect, test } from 'vitest'
import { comparable } from './read-words'
import { questionBeforeWhy } from './without-why-asked'

// An undefined second value stands for a text that must come back whole.
test.each([
  ['is rubel in today, need to ask him about the sample cutting', 'is rubel in today?'],
  ['is rubel in today, i need him for the samples', 'is rubel in today?'],
  ['Where is Hasina? I have to talk to her', 'Where is Hasina?'],
  ['when does kamal come because i want to see him', 'when does kamal come?'],
  ['rubel bhai ki aj achen, unake sample er bepare jiggesh korte hobe', 'rubel bhai ki aj achen?'],
  ['রুবেল ভাই আজ আছেন? ওনার সাথে কথা আছে', 'রুবেল ভাই আজ আছেন?'],
  // an order is a wish
  ['where is hasina? ask her to call me', undefined],
  ['is hasina in? i need her to come to line 2', undefined],
  ['rubel koi? oke bolo line 2 te ashte', undefined],
  ['ask nusrat when she is free, i need to talk to her', undefined],
  ['is rubel in today, i need to ask him to stay late, and tell nusrat', undefined],
])('“%s” asks “%s”', (text, question) => {
  // A cut question is returned in its comparable form and an untouched text as typed, so both
  // sides are brought to the same form first.
  expect(comparable(questionBeforeWhy(text))).toBe(comparable(question ?? text))
})
