/*
 * Checks the helpers behind push notifications and taps as plain functions, with no service worker
 * or browser window. Payloads go through readPush and drawPush as a pushed message would, and the
 * results are compared as objects. Links and windows are tested on small made-up values.
 */
import { describe, expect, it } from 'vitest'
import { drawOutcome, drawPush, isDeliveryKey, outcomeText, readPush } from './notification'
import { ownLink, windowToUse } from './open-link'

/**
 * Fixes the time and allows buttons, so that a test varies only the payload. The case of a browser
 * without buttons calls drawPush itself.
 */
const draw = (push: Parameters<typeof drawPush>[0]) => drawPush(push, { now: 1000, drawsButtons: true })

describe('a push message', () => {
  it('shows words that are no record as they are', () => {
    expect(draw(readPush('Lunch is here'))).toMatchObject({
      title: 'VexoKX',
      options: { body: 'Lunch is here' },
    })
    // This is valid JSON but not an object, so the text itself must come back, as a string and not
    // a number.
    expect(draw(readPush('42')).options.body).toBe('42')
    expect(draw(readPush(undefined))).toMatchObject({
      title: 'VexoKX',
      options: { body: '', data: { link: '/' } },
    })
  })

  it('rings again only when it is loud and replaces another', () => {
    expect(draw({ tag: 'dm', loud: true }).options.renotify).toBe(true)
    expect(draw({ tag: 'dm' }).options.renotify).toBe(false)
    // Without a tag the whole spread is skipped, so the property is absent and not merely false.
    expect(draw({ loud: true }).options).not.toHaveProperty('renotify')
  })

  it('draws the buttons it knows, and none without a key to act with', () => {
    // The cast lets in a name that the type forbids, as a message from outside could carry.
    const actions = ['approve', 'snooze'] as never
    expect(draw({ act: 'key', actions }).options.actions).toEqual([{ action: 'approve', title: 'Approve' }])
    expect(draw({ actions }).options).not.toHaveProperty('actions')
    expect(drawPush({ act: 'key', actions }, { now: 0, drawsButtons: false }).options).not.toHaveProperty(
      'actions',
    )
  })

  it('is acknowledged only by a whole delivery key', () => {
    // 16 characters times 4 make the 64 that the pattern wants. Cutting one leaves 63, and upper
    // case fails because the pattern takes only a to f.
    const key = '0123456789abcdef'.repeat(4)
    expect([key, key.slice(1), key.toUpperCase(), undefined].map(isDeliveryKey)).toEqual([
      true,
      false,
      false,
      false,
    ])
  })
})

it('tells what became of a button, without the key', () => {
  const pressed = { tag: 'leave', data: { link: '/?go=time.leave', act: 'key', title: 'Nadia' } }
  const text = outcomeText({ ok: false, code: 'gone', error: 'Already decided by Karim.' })
  expect(drawOutcome(text, pressed)).toMatchObject({
    title: 'Nadia',
    options: {
      body: 'Already decided by Karim.',
      tag: 'leave',
      silent: true,
      data: { link: '/?go=time.leave' },
    },
  })
  // toMatchObject ignores extra properties, so the absence of the key needs a check of its own.
  expect(drawOutcome(text, pressed).options.data).not.toHaveProperty('act')
  expect(outcomeText({ ok: true, data: undefined })).toBe('Done.')
})

describe('a tap', () => {
  // A link that starts with two slashes takes only the scheme from the base, so its host counts as
  // foreign. A javascript link has the origin "null", and the last one makes URL throw, which also
  // ends in undefined.
  it.each([
    ['/?go=chat&id=7#last', '/?go=chat&id=7#last'],
    ['https://vexokx.test/x', '/x'],
    ['https://elsewhere.test/x', undefined],
    ['//elsewhere.test/x', undefined],
    ['javascript:alert(1)', undefined],
    ['http://[', undefined],
  ])('opens %s only within the app', (link, own) => {
    expect(ownLink(link, 'https://vexokx.test')).toBe(own)
  })

  it('takes the window a person looks at', () => {
    const [hidden, shown, focused] = [
      { focused: false, visibilityState: 'hidden' },
      { focused: false, visibilityState: 'visible' },
      { focused: true, visibilityState: 'visible' },
    ]
    // The focused window stands last in the list, so it can win only by its state and not by its
    // place.
    expect(windowToUse([hidden, shown, focused])).toBe(focused)
    expect(windowToUse([hidden, shown])).toBe(shown)
    expect(windowToUse([hidden])).toBe(hidden)
  })
})
