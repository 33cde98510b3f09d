/*
 * Creates the tables and indexes of the accounts database and fills in sums of assistant costs
 * that are missing from it. The script runs first, because the summing reads and writes tables
 * that it creates. The cost tables keep days and spans of ten days side by side under one period
 * column, told apart by the length of the key. Both parts can be run again on a database that has
 * been prepared before: what exists is left alone, and spans that are already summed are skipped.
 */
import type { Database } from './store/database'

/**
 * Each statement has to bear being repeated, hence IF NOT EXISTS and IF EXISTS throughout. A table
 * that is already there isn't altered by its CREATE: a column added to one of these lines would
 * reach new databases only, and older ones need a step of their own. STRICT makes SQLite refuse
 * values that don't fit the column's type. Tables WITHOUT ROWID are stored in the order of their
 * primary key, so the order of its columns decides which lookups are quick.
 */
const TABLES = `
  CREATE TABLE IF NOT EXISTS company (number INTEGER PRIMARY KEY AUTOINCREMENT, due TEXT) STRICT;
  CREATE TABLE IF NOT EXISTS address (email TEXT NOT NULL, company INTEGER NOT NULL, PRIMARY KEY (email, company)) STRICT;
  CREATE TABLE IF NOT EXISTS candidate (
    id TEXT PRIMARY KEY, email TEXT NOT NULL UNIQUE, name TEXT NOT NULL, phone TEXT NOT NULL
  ) STRICT;
  CREATE TABLE IF NOT EXISTS candidate_token (
    hash TEXT PRIMARY KEY, candidate TEXT NOT NULL, since TEXT NOT NULL
  ) STRICT;
  CREATE TABLE IF NOT EXISTS applied (
    candidate TEXT NOT NULL, company INTEGER NOT NULL, PRIMARY KEY (candidate, company)
  ) STRICT;
  CREATE TABLE IF NOT EXISTS careers_site (slug TEXT PRIMARY KEY, company INTEGER NOT NULL) STRICT;
  CREATE TABLE IF NOT EXISTS address_use (
    email TEXT NOT NULL, company INTEGER NOT NULL, at TEXT NOT NULL, PRIMARY KEY (email, company)
  ) STRICT;
  CREATE TABLE IF NOT EXISTS tally (key TEXT PRIMARY KEY, count INTEGER NOT NULL, until TEXT NOT NULL) STRICT;
  CREATE INDEX IF NOT EXISTS tally_until ON tally (until);
  DROP TABLE IF EXISTS code;
  CREATE TABLE IF NOT EXISTS mailed_code (
    email TEXT NOT NULL, purpose TEXT NOT NULL, asker TEXT NOT NULL, hash TEXT NOT NULL, expires TEXT NOT NULL,
    tries INTEGER NOT NULL, PRIMARY KEY (email, purpose, asker)
  ) STRICT;
  CREATE TABLE IF NOT EXISTS ticket (
    hash TEXT PRIMARY KEY, email TEXT NOT NULL, expires TEXT NOT NULL, company INTEGER
  ) STRICT;
  CREATE TABLE IF NOT EXISTS known_device (hash TEXT PRIMARY KEY, until TEXT NOT NULL) STRICT;
  CREATE INDEX IF NOT EXISTS known_device_until ON known_device (until);
  CREATE TABLE IF NOT EXISTS client_error (
    fault TEXT NOT NULL, day TEXT NOT NULL, company INTEGER NOT NULL, person TEXT NOT NULL, kind TEXT NOT NULL,
    msg TEXT NOT NULL, stack TEXT NOT NULL, page TEXT NOT NULL, build TEXT NOT NULL, platform TEXT NOT NULL,
    ua TEXT NOT NULL, first TEXT NOT NULL, last TEXT NOT NULL, count INTEGER NOT NULL,
    PRIMARY KEY (fault, day, company, person)
  ) STRICT;
  DROP INDEX IF EXISTS client_error_of;
  CREATE INDEX IF NOT EXISTS client_error_in ON client_error (company, fault, person);
  DROP INDEX IF EXISTS client_error_last;
  CREATE INDEX IF NOT EXISTS client_error_since ON client_error (last, count);
  -- all that the list of them counts: to read each with its long stack takes ten times as long
  CREATE INDEX IF NOT EXISTS client_error_listed ON client_error (fault, last, company, person, count, first);
  CREATE INDEX IF NOT EXISTS client_error_rarest ON client_error (company, person, count, last);
  CREATE TABLE IF NOT EXISTS mail_day (
    day TEXT PRIMARY KEY, sent INTEGER NOT NULL, failed INTEGER NOT NULL
  ) STRICT;
  CREATE TABLE IF NOT EXISTS operator_history (
    at TEXT NOT NULL, who TEXT NOT NULL, action TEXT NOT NULL, company INTEGER, name TEXT NOT NULL, note TEXT NOT NULL
  ) STRICT;
  CREATE TABLE IF NOT EXISTS deletion_request (
    id TEXT PRIMARY KEY, company INTEGER NOT NULL, person TEXT NOT NULL, name TEXT NOT NULL, email TEXT NOT NULL,
    role TEXT NOT NULL, reason TEXT NOT NULL, requested_at TEXT NOT NULL, due TEXT NOT NULL,
    cancelled_at TEXT NOT NULL DEFAULT '', cancelled_by TEXT NOT NULL DEFAULT '',
    cancel_reason TEXT NOT NULL DEFAULT '', done_at TEXT NOT NULL DEFAULT '', done_by TEXT NOT NULL DEFAULT ''
  ) STRICT;
  CREATE INDEX IF NOT EXISTS deletion_request_of ON deletion_request (company, person);
  CREATE TABLE IF NOT EXISTS refused_build (
    build TEXT NOT NULL, hour TEXT NOT NULL, count INTEGER NOT NULL, last TEXT NOT NULL, PRIMARY KEY (build, hour)
  ) STRICT;
  CREATE TABLE IF NOT EXISTS vexo_noted (company INTEGER PRIMARY KEY, seq INTEGER NOT NULL) STRICT;
  CREATE TABLE IF NOT EXISTS vexo_sum (
    period TEXT NOT NULL, company INTEGER NOT NULL, person TEXT NOT NULL, usd REAL NOT NULL,
    questions INTEGER NOT NULL, calls INTEGER NOT NULL, input INTEGER NOT NULL, output INTEGER NOT NULL,
    fallbacks INTEGER NOT NULL, errors INTEGER NOT NULL, PRIMARY KEY (period, company, person)
  ) STRICT, WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS vexo_total (
    period TEXT PRIMARY KEY, usd REAL NOT NULL, questions INTEGER NOT NULL, errors INTEGER NOT NULL
  ) STRICT, WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS vexo_model (
    month TEXT NOT NULL, day TEXT NOT NULL, model TEXT NOT NULL, use TEXT NOT NULL, usd REAL NOT NULL,
    questions INTEGER NOT NULL, calls INTEGER NOT NULL, input INTEGER NOT NULL, output INTEGER NOT NULL,
    cached INTEGER NOT NULL, ms INTEGER NOT NULL, fallbacks INTEGER NOT NULL, errors INTEGER NOT NULL,
    PRIMARY KEY (month, day, model, use)
  ) STRICT, WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS vexo_person (
    company INTEGER NOT NULL, person TEXT NOT NULL, name TEXT NOT NULL, role TEXT NOT NULL,
    PRIMARY KEY (company, person)
  ) STRICT, WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS vexo_question (
    id TEXT PRIMARY KEY, company INTEGER NOT NULL, person TEXT NOT NULL, at TEXT NOT NULL, kind TEXT NOT NULL,
    usd REAL NOT NULL, calls INTEGER NOT NULL, ms INTEGER NOT NULL
  ) STRICT;
  CREATE INDEX IF NOT EXISTS vexo_question_at ON vexo_question (at);
  CREATE INDEX IF NOT EXISTS vexo_question_of ON vexo_question (company, at);
  CREATE TABLE IF NOT EXISTS vexo_failure (
    at TEXT NOT NULL, company INTEGER NOT NULL, model TEXT NOT NULL, kind TEXT NOT NULL, error TEXT NOT NULL
  ) STRICT;
  CREATE INDEX IF NOT EXISTS vexo_failure_at ON vexo_failure (at);
  CREATE TABLE IF NOT EXISTS vexo_search (
    day TEXT NOT NULL, company INTEGER NOT NULL, person TEXT NOT NULL, searches INTEGER NOT NULL,
    PRIMARY KEY (day, company, person)
  ) STRICT, WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS outline (company INTEGER PRIMARY KEY, row TEXT NOT NULL) STRICT;
  CREATE TABLE IF NOT EXISTS kept (name TEXT PRIMARY KEY, value TEXT NOT NULL) STRICT;
`

export function prepareAccounts(db: Database) {
  db.script(TABLES)
  sumTenDays(db)
}

/**
 * What the assistant cost in ten days, for those of which an older version noted only the days; some seconds where there are
 * thousands of companies.
 */
function sumTenDays(db: Database) {
  // The first nine characters of a day name its span: 2025-03-14 belongs to 2025-03-1. A span is
  // listed when its days hold more questions than its own row, or when it has no row and its days
  // hold any: days of 12 and 8 against a row of 20 are left alone, against 15 or nothing they are
  // listed. MAX is there because the join repeats the span's row for each day. Only vexo_total is
  // compared, and vexo_sum is rebuilt on its word.
  const unsummed = () =>
    db.all<{ days: string }>(`
      SELECT substr(day.period, 1, 9) AS days FROM vexo_total AS day
      LEFT JOIN vexo_total AS ten ON ten.period = substr(day.period, 1, 9)
      WHERE length(day.period) = 10 GROUP BY days HAVING SUM(day.questions) > COALESCE(MAX(ten.questions), 0)
    `)
  // Leaves without opening a transaction when there is nothing to sum. The list is asked for again
  // inside, so that the work rests on what the tables hold at that point.
  if (!unsummed().length) return
  // Deleting a span and filling it again belong together: in between, its costs are missing from
  // both tables. The delete has to come first, since the primary key allows only one row for the
  // same period, or for the same period, company and person.
  db.transaction(() => {
    for (const { days } of unsummed()) {
      for (const table of ['vexo_sum', 'vexo_total']) db.run(`DELETE FROM ${table} WHERE period = ?`, days)
      // The key to write, then the first and last day to add up, in the order of the question
      // marks below. Compared as text, 2025-03-10 to 2025-03-19 takes in just the days of that
      // span: its own key 2025-03-1 and the month 2025-03 are shorter and sort before the lower
      // bound. A last span such as 2025-03-3 simply finds fewer days.
      const each = [days, `${days}0`, `${days}9`]
      // One row for each company and person with a day in the span. It reads from the table that
      // it writes to, which works because the new key lies outside the bounds.
      db.run(
        `INSERT INTO vexo_sum SELECT ?, company, person, SUM(usd), SUM(questions), SUM(calls), SUM(input), SUM(output),
           SUM(fallbacks), SUM(errors) FROM vexo_sum WHERE period BETWEEN ? AND ? GROUP BY company, person`,
        ...each,
      )
      // Without GROUP BY this gives exactly one row, even over no days, and its sums would then be
      // null, which the columns refuse. That can't happen here: a span is listed only because
      // vexo_total holds days of it.
      db.run(
        `INSERT INTO vexo_total SELECT ?, SUM(usd), SUM(questions), SUM(errors)
         FROM vexo_total WHERE period BETWEEN ? AND ?`,
        ...each,
      )
    }
  })
}
