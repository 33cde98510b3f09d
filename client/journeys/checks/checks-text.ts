/**
 * Words the count of passed checks: 3 of 5 gives "Checks: 3 of 5 done", an empty list "Checks: all
 * done".
 */
export function checksText(checks: { ok: boolean }[]) {
  const passed = checks.filter(({ ok }) => ok).length
  return passed === checks.length ? 'Checks: all done' : `Checks: ${passed} of ${checks.length} done`
}
