/*
 * Lists proof checks with one of three marks: a tick for true, a cross for false and a dash for
 * null. Only a false one escapes the muted colour.
 */
import type { ProofCheck } from '../../../model/money/papers'

export const SuggestionChecks = ({ checks }: { checks: ProofCheck[] }) => (
  <ul className="grid gap-1 empty:hidden">
    {checks.map(({ ok, label }) => (
      <li key={label} className={ok === false ? '' : 'text-muted'}>
        <span aria-hidden="true" className={ok ? 'text-good' : ok === false ? 'text-bad' : ''}>
          {ok ? '✓' : ok === false ? '✕' : '–'}
        </span>{' '}
        {label}
      </li>
    ))}
  </ul>
)
