import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect } from '@playwright/test'

const OUTBOX = join(process.cwd(), `dist/e2e-${process.env.E2E_PORT ?? 8471}`, 'outbox')
const opened = new Set<string>()

/** What a mail to somebody holds, once it was sent; each is opened once. */
export async function mailed(email: string, what: RegExp, outbox = OUTBOX) {
  let found = ''
  const look = () => {
    if (!existsSync(outbox)) return
    for (const file of readdirSync(outbox).filter(name => !opened.has(name))) {
      const mail = readFileSync(join(outbox, file), 'utf8').replaceAll('=\r\n', '').replaceAll('=3D', '=')
      found = (mail.includes(`To: ${email}`) && what.exec(mail)?.[0]) || ''
      if (found) return opened.add(file)
    }
  }
  // on a busy machine mails that leave with a change take their time
  await expect.poll(look, { timeout: 60_000 }).toBeTruthy()
  return found
}

export const mailedCode = async (email: string, outbox?: string) =>
  (await mailed(email, /\d{6} is your/, outbox)).slice(0, 6)
