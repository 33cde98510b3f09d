/** What a team's items are numbered by, out of its name: its first letters, with a number where another team has those. */
export function freeTeamCode(name: string, isTaken: (code: string) => boolean, unnamed = '') {
  const letters =
    name
      .replaceAll(/[^a-z]/gi, '')
      .slice(0, 3)
      .toUpperCase() || unnamed
  if (!letters) return ''
  for (let number = 1; ; number++) {
    const code = number === 1 ? letters : `${letters}${number}`
    if (!isTaken(code)) return code
  }
}
