/*
 * Checks that words telling only how many or that it is all of them, such as "gula" or "shob", end
 * up in neither name.
 */
import { expect, test } from 'vitest'
import { handedOver } from './handed-over'

const leadsOf = handedOver('leads', '(?:leads?|লিড)')

test.each([
  'fahim er lead gula tasnim ke diye dao',
  'fahim er leads gulo tasnim ke dao',
  'fahimer leadgulo tasnimke diye den',
  'tasnim ke fahim er lead guli dao',
  'fahim er hater shob lead tasnim ke dia den',
])('“%s”: what says only that it is all of them is no part of a name', text =>
  expect(leadsOf(text)).toEqual({ from: 'fahim', who: 'tasnim' }),
)

// handedOver brings its patterns to NFKC but not the text it is given, so whoever calls it has to
// do that first.
test('nor is it in Bangla', () =>
  expect(leadsOf('ফাহিমের লিড গুলা তাসনিমকে দিয়ে দাও'.normalize('NFKC'))).toEqual({
    from: 'ফাহিম',
    who: 'তাসনিম',
  }))
