import type { Company } from '../company'

const NAME = 'files:bytes'

/** How much a company's files take: counted as they come, and anew with each sweep, which knows what went. */
export const keptBytes = ({ db }: Company) =>
  db.get<{ value: number }>('SELECT value FROM counter WHERE name = ?', NAME)?.value ?? 0

export const addKeptBytes = ({ db }: Company, more: number) =>
  db.run(
    'INSERT INTO counter (name, value) VALUES (?, ?) ON CONFLICT DO UPDATE SET value = value + excluded.value',
    NAME,
    more,
  )

export const setKeptBytes = ({ db }: Company, bytes: number) =>
  db.run('INSERT OR REPLACE INTO counter (name, value) VALUES (?, ?)', NAME, bytes)
