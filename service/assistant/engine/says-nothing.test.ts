/*
 * Checks that `saysNothing` catches bare requests to send something, in either script, yet spares
 * brief replies.
 */
import { expect, test } from 'vitest'
import { saysNothing } from './says-nothing'

test.each([
  ...[
    'ekta',
    'ekta msg dao',
    'please',
    'a message',
    'abar ektu janao',
    'একটা মেসেজ দাও',
    'ekta reminder pathao',
  ],
])('“%s” is nothing that anybody could read', text => expect(saysNothing(text)).toBe(true))

// Length can't decide it: “ok” must pass, though the longer “ekta reminder pathao” says nothing.
test.each([
  ...['yes', 'ok', "it's done", 'I will', 'ami korbo', 'hoise', 'হয়েছে', 'come at 5', 'kal ashben', 'thanks'],
])('“%s” is short, and a message', text => expect(saysNothing(text)).toBe(false))
