/*
 * Runs the generated script in a Node VM context whose globals are small fakes of the Google
 * services. The fake fetch sends nothing: it parses each payload and gathers the emails in one
 * array, which the test then compares.
 */
import { createContext, runInContext } from 'node:vm'
import { expect, test } from 'vitest'
import { gmailScript } from './gmail-script'

test('the script forwards a thread without drafts, and tells which emails the mailbox sent itself', () => {
  const message = (id: string, from: string, isDraft = false) => ({
    getId: () => id,
    getFrom: () => from,
    getReplyTo: () => '',
    getSubject: () => 'Enquiry',
    getPlainBody: () => 'Hello',
    getDate: () => new Date(),
    isDraft: () => isDraft,
  })
  // The second sender ends in the mailbox's own address, so a test for "contains" would wrongly
  // call it own; the third differs from it only by capitals and must count.
  const thread = [
    message('asked', 'Rina <rina@example.com>'),
    message('asked from a longer address', 'Abdur <presales@shop.test>'),
    message('answered', 'Shop <Sales@Shop.test>'),
    message('as alias', 'info@shop.test'),
    message('unsent', 'sales@shop.test', true),
  ]
  const sent: { id: string; isOwn: boolean }[] = []
  const mailbox = createContext({
    Session: { getEffectiveUser: () => ({ getEmail: () => 'sales@shop.test' }) },
    GmailApp: { getAliases: () => ['info@shop.test'], search: () => [{ getMessages: () => thread }] },
    PropertiesService: { getScriptProperties: () => ({ getProperty: () => null, setProperty: () => {} }) },
    UrlFetchApp: {
      fetch: (_url: string, { payload }: { payload: string }) => sent.push(...JSON.parse(payload).emails),
    },
  })
  // The script's text only declares things, so the call is appended to it.
  runInContext(`${gmailScript({ url: 'https://vexokx.test/in/hooks/', workspace: '1' })}; forward()`, mailbox)
  expect(sent.map(({ id, isOwn }) => [id, isOwn])).toEqual([
    ['asked', false],
    ['asked from a longer address', false],
    ['answered', true],
    ['as alias', true],
  ])
})
