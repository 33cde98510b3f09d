import { createHash } from 'node:crypto'
import type { ChangeCall, ReadCall } from './call'
import { hashOf } from './ids'
import { refuse } from './refusal'
import { seal, unseal } from './store/seal'

/** A change that may be sent twice: the key, whose it is, and what it was sent with. */
interface Attempt {
  key: string
  hash: string
  arguments: string
}

export function attemptOf(key: string, person: string, method: string, args: unknown[]): Attempt {
  return {
    key,
    hash: hashOf(`${person} ${key}`),
    arguments: hashOf(method + JSON.stringify(args, withoutFixAge)),
  }
}

/** The answer an earlier attempt got; refused when the same key comes with something else. */
export function recall({ company }: ReadCall, attempt: Attempt): { answer: unknown } | undefined {
  const row = company.db.get<{ arguments: string; answer: string }>(
    'SELECT arguments, answer FROM idempotent WHERE hash = ?',
    attempt.hash,
  )
  if (!row) return undefined
  if (row.arguments !== attempt.arguments)
    refuse('Your first save went through. Check what was saved, then change it there.', 'conflict')
  return { answer: JSON.parse(unseal(answerKey(attempt), { sealed: row.answer })) }
}

/** Kept in the change's own transaction, readable only by whoever has the key. */
export function remember({ company, now }: ChangeCall, attempt: Attempt, answer: unknown) {
  const { sealed } = seal(answerKey(attempt), JSON.stringify(answer ?? null))
  company.db.run(
    'INSERT INTO idempotent (hash, arguments, answer, at) VALUES (?, ?, ?, ?)',
    attempt.hash,
    attempt.arguments,
    sealed,
    now.toISOString(),
  )
  const dayAgo = new Date(now.getTime() - 86_400_000).toISOString()
  company.db.run('DELETE FROM idempotent WHERE at < ?', dayAgo)
}

const answerKey = ({ key }: Attempt) => createHash('sha256').update(`answer ${key}`).digest()

/** A resent check-in carries the same position, only older. */
function withoutFixAge(_name: string, value: unknown) {
  if (!value || typeof value !== 'object' || !('lat' in value)) return value
  const { age: _age, ts: _ts, ...fix } = value as Record<string, unknown>
  return fix
}
