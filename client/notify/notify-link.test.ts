/*
 * Lists links in their short and address forms with the route expected of each; what names no page
 * leads to 'home'.
 */
import { expect, test } from 'vitest'
import { parseNotifyLink } from './notify-link'

// In the encoded case go holds 'leads.lead?id=7', yet the outer id=9 wins.
test.each<[string, string, Record<string, string>]>([
  ['people.profile?id=5', 'people.profile', { id: '5' }],
  ['time.approvals', 'time.approvals', {}],
  ['/?go=time.approvals&tab=leave', 'time.approvals', { tab: 'leave' }],
  ['/?go=leads.lead%3Fid%3D7&id=9', 'leads.lead', { id: '9' }],
  ['https://app.test/?go=chat&id=3', 'chat', { id: '3' }],
  ['/?tab=leave', 'home', { tab: 'leave' }],
  ['', 'home', {}],
  ['http://[', 'home', {}],
])('%j leads to %s', (link, page, params) => {
  expect(parseNotifyLink(link)).toEqual({ page, params })
})
