/*
 * Drives mails from the change that queues them to what a mailbox would get. A test queues them
 * with `company.inside`, lets time go by with `company.pass` so that waiting jobs run, and then
 * reads what was written for an address. Tests that need a mail server's refusals open a small
 * one, which replaces the outbox for that company. Company and server are shared variables, made
 * anew or cleared around each test.
 */
import { type AddressInfo, createServer, type Server } from 'node:net'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openTestCompany, type TestCompany } from '../testing'
import { DETAILS_ID, Details } from './company-details'
import { beginJob, prepareJob, type Waiting } from './jobs'
import { forgetMails, mail } from './mail'

const WELCOME = {
  to: 'rafi@meghna.test',
  subject: 'Welcome',
  lines: ['Come & see <us>.'],
  button: { label: 'Join', url: 'https://vexokx.test/?join=1.abc&from=mail' },
}

let company: TestCompany
let server: Server | undefined
beforeEach(() => {
  company = openTestCompany()
})
afterEach(() => {
  company.close()
  server?.close()
  server = undefined
})

test('a mail leaves once the change is saved, in the company’s name', async () => {
  // The throw undoes the whole change, and the job that `mail` had queued in it goes too.
  expect(() =>
    company.inside(call => {
      mail(call, { ...WELCOME, to: 'undone@meghna.test' })
      throw new Error('undone')
    }),
  ).toThrow('undone')
  company.inside(call => mail(call, WELCOME))
  await company.pass({ seconds: 1 })

  expect(company.lastMail('undone@meghna.test')).toBe('')
  const text = company.lastMail('rafi@meghna.test')
  expect(text).toContain('From: Meghna Trading via VexoKX <no-reply@localhost>')
  expect(text).toContain('Join: https://vexokx.test/?join=1.abc&from=mail')
  expect(text).toContain('<p style="margin:0 0 16px">Come &amp; see &lt;us&gt;.</p>')
  expect(text).toContain('Sent with VexoKX for Meghna Trading.')
})

test('a paused company mails nothing of somebody who was erased meanwhile, and all else once it opens', async () => {
  company.inside(call => {
    for (const to of ['rina@mail.test', 'sabrina@mail.test']) mail(call, { ...WELCOME, to })
    // In the saved JSON the line break is a backslash and an "n", which would look like a letter
    // right before "Rina" if `standsIn` didn't turn it into a space.
    mail(call, { ...WELCOME, to: 'rafi@meghna.test', lines: ['Hello,\nRina Das applied.'] })
    mail(call, { ...WELCOME, to: 'nila@meghna.test', lines: ['Rina Dastagir applied.'] })
  })
  company.become('suspended')
  // Must come while the company is suspended and before time passes: `forgetMails` does nothing
  // for an active one.
  company.inside(call => forgetMails(call, { name: 'Rina Das', email: 'rina@mail.test' }))
  company.become('active')
  await company.pass({ seconds: 1 })
  const mailed = ['rina@mail.test', 'sabrina@mail.test', 'rafi@meghna.test', 'nila@meghna.test']
  expect(mailed.filter(to => company.lastMail(to))).toEqual(['sabrina@mail.test', 'nila@meghna.test'])
})

test('what a company was about to mail before a long pause goes to nobody, and owners hear whom outside it missed', async () => {
  company.inside(call => {
    for (const to of ['rina@mail.test', 'ayesha@meghna.test']) mail(call, { ...WELCOME, to })
  })
  company.become('suspended')
  await company.pass({ days: 8 })
  // Queued just before the company opens again, so it isn't old enough to count as missed.
  company.inside(call => mail(call, { ...WELCOME, to: 'nila@mail.test' }))
  company.become('active')
  await company.pass({ seconds: 1 })
  expect(company.lastMail('rina@mail.test')).toBe('')
  expect(company.lastMail('nila@mail.test')).toContain('Subject: Welcome')
  const told = company.mailsTo('ayesha@meghna.test')
  // Only the notice: her own Welcome was dropped as well, and the list leaves her out because she
  // has joined.
  expect(told).toHaveLength(1)
  expect(told[0]).toContain('rina@mail.test: Welcome')
  expect(told[0]).not.toContain('ayesha@meghna.test: ')
})

test('a company’s texts lead elsewhere only whom it is known to', async () => {
  const link = 'bkash-refund.cash/win'
  // The company's name carries a link too, as it appears in the sender, the heading and the small
  // print.
  company.inside(call => call.records(Details).change(DETAILS_ID, { name: `Refund.Cash ${link}` }))
  const { button } = WELCOME
  const send = async (to: string) => {
    company.inside(call =>
      mail(call, {
        to,
        subject: `Win at ${link}`,
        lines: [`Open ${link}`, 'Ask Md.Karim at 01712-345678 or x@ab.com'],
        foot: `See ${link}`,
        button: { ...button, label: `Go to ${link}` },
      }),
    )
    await company.pass({ seconds: 1 })
    return company.lastMail(to)
  }
  const early = await send('victim@mail.test')
  expect(early).not.toMatch(/refund\.cash/i)
  // A name written without a space after its dot could pass for a web address, so it is parted
  // rather than removed.
  expect(early).toContain('Ask Md. Karim at')
  expect(early).not.toMatch(/01712|ab\.com/)
  // Only the label of a button is cleaned; its address stays, or nobody could join.
  expect(early).toContain(button.url)

  expect(await send('ayesha@meghna.test')).toContain(`Open ${link}`)

  // With Ayesha these make five who have joined; the two weeks below are the other half of being
  // known.
  for (const name of ['Rafi', 'Lipi', 'Nila', 'Tanvir']) company.add({ name, role: 'member' })
  await company.pass({ days: 14 })
  expect(await send('victim@mail.test')).toContain(`Open ${link}`)
})

test('whatever a new company mails strangers, it is so many a day, and a refused change takes none', async () => {
  const send = (many: number) =>
    company.inside(call => {
      for (let count = 0; count < many; count++) mail(call, { ...WELCOME, to: 'victim@mail.test' })
    })
  // Asked of the company rather than written down, as each person who joined adds ten: 40 with
  // one, 50 with two.
  const most = company.inside(call => 30 + 10 * call.modules.members.joined(call))
  // The last mail is refused and takes the whole change back, counts included, which is why the
  // full number still fits right after.
  expect(() => send(most + 1)).toThrow(`more than ${most} emails to people outside within a day`)
  send(most)
  expect(() => send(1)).toThrow('Go on tomorrow')
  // She has joined, so her mail isn't counted and passes although the day is used up.
  company.inside(call => mail(call, { ...WELCOME, to: 'ayesha@meghna.test' }))
  // The counter has the date in its name, so a new day starts from zero.
  await company.pass({ days: 1 })
  send(1)
})

test('a mail that a restart sends once more is the same one to a mailbox', async () => {
  company.inside(call => mail(call, WELCOME))
  const { office, number, clock } = company
  const turn = { company: number, now: clock.now.getTime() }
  // Takes the job through its sending by hand and stops before it is noted as done, as a service
  // that ends in between would.
  const { waiting } = beginJob(office, { ...turn, lane: 'mail' })
  await prepareJob(office, { ...turn, waiting: waiting as Waiting })
  office.companies.closeAll()
  await company.pass({ seconds: 1 })
  const ids = company.mailsTo(WELCOME.to).map(text => /^Message-ID: (<.+@localhost>)/m.exec(text)?.[1])
  // Two mails with one id. Asking for a string first matters: two missing ids would be equal as
  // well.
  expect(ids).toEqual([expect.any(String), ids[0]])
})

// A 4xx answer makes `sendReady` throw, so the job waits for another try, which gets "250 Fine". A
// 5xx one counts as final, and the second answer is never used.
test.each([
  ['451 Try later', 2],
  ['550 No such address', 1],
])('a mail that is refused with “%s” is tried %i times', async (answer, times) => {
  const asked = await openMailServer([answer, '250 Fine'])
  company.inside(call => mail(call, WELCOME))
  await company.pass({ seconds: 1 })
  await company.pass({ hours: 1 })
  // One more hour than the retry needs, to show that nothing is sent after it.
  await company.pass({ hours: 1 })
  expect(asked).toEqual(Array(times).fill('RCPT TO:<rafi@meghna.test>'))
})

test('who waits for a code hears that it could not be sent', async () => {
  await openMailServer(['550 No such address'])
  // No time has to pass here: the failure comes back in the answer to the call itself.
  await expect(company.with({}).rpc('auth.continue', 'slip@new.test')).rejects.toThrow(/couldn't be sent/)
})

/** A mail server that gives these answers to the addresses it is asked to take, and notes them. */
async function openMailServer(answers: string[]) {
  const asked: string[] = []
  server = createServer(socket => {
    let inMessage = false
    socket.write('220 Hello\r\n')
    // Without a listener, a connection that breaks off would end the whole test process.
    socket.on('error', () => {})
    socket.on('data', data => {
      for (const line of data.toString().split('\r\n').slice(0, -1)) {
        // After DATA the lines are the mail's own text and get no answer, until a single dot ends
        // it and is answered like a command.
        if (inMessage && line !== '.') continue
        inMessage = line === 'DATA'
        if (line.startsWith('RCPT')) asked.push(line)
        socket.write(
          `${inMessage ? '354 Go on' : line.startsWith('RCPT') ? answers.shift() : '250 Fine'}\r\n`,
        )
      }
    })
  })
  // Port 0 lets the system pick a free one, which is known only once the server listens; the
  // setting below needs it.
  await new Promise<void>(resolve => server?.listen(0, resolve))
  company.office.settings.smtp = `smtp://localhost:${(server.address() as AddressInfo).port}`
  return asked
}
