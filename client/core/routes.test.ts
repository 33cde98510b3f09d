/*
 * Checks the way from an address to a route and back, each as a table of cases.
 */
import { expect, test } from 'vitest'
import { parseRoute, routeUrl } from './routes'

// A parameter beside `go` wins over the same one packed inside it: id 9 replaces id 7.
test.each([
  ['?go=people.profile%3Fid%3D7&id=9', '', { page: 'people.profile', params: { id: '9' } }],
  ['?go=time.leave&as=5&k=x&year=2025', '', { page: 'time.leave', params: { year: '2025' } }],
  ['', '#page=time.leave&as=5&year=2025', { page: 'time.leave', params: { year: '2025' } }],
  ['?go=docs.sent&tab=folder', '', { page: 'documents.hub', params: { module: 'cosec' } }],
  ['?go=People.Directory', '', undefined],
  ['?go=people.profile.pay', '', undefined],
  ['', '', undefined],
])('reads %s%s', (search, hash, route) => expect(parseRoute(search, hash)).toEqual(route))

// `as` and `r` are carried over from the current address, `k` is not, and a parameter named `go`
// is dropped.
test.each([
  ['home', {}, '', '/'],
  ['home', { tab: 'x' }, '', '/?go=home&tab=x'],
  ['people.profile', { id: '7', go: 'x' }, '?go=home&as=5&r=t&k=1', '/?go=people.profile&id=7&as=5&r=t'],
])('writes %s with %j', (page, params, search, url) =>
  expect(routeUrl(page, params, { pathname: '/', search, hash: '' } as Location)).toBe(url),
)
