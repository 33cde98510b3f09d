/** What somebody applies with, for whoever reads why they left the page: "Chrome 126 · Android 14 · Phone · 390×844" */
export function browserLine({ userAgent, maxTouchPoints } = navigator, { innerWidth, innerHeight } = window) {
  // An iPad can present itself as a Macintosh; more than one touch point tells it apart.
  const isIpad = /Macintosh/.test(userAgent) && maxTouchPoints > 1
  return [
    browserOf(userAgent),
    isIpad ? 'iPadOS' : systemOf(userAgent),
    isIpad ? 'Tablet' : deviceOf(userAgent),
    `${innerWidth}×${innerHeight}`,
  ]
    .filter(Boolean)
    .join(' · ')
}

/**
 * Order matters: Edge, Samsung Internet and Opera also carry `Chrome/`, and Chrome carries
 * `Safari`, so the more particular names are tried first.
 */
const BROWSERS: [string, RegExp][] = [
  ['Edge', /EdgA?\/(\d+)/],
  ['Samsung Internet', /SamsungBrowser\/(\d+)/],
  ['Opera', /OPR\/(\d+)/],
  ['Firefox', /(?:Firefox|FxiOS)\/(\d+)/],
  ['Chrome', /(?:Chrome|CriOS)\/(\d+)/],
  ['Safari', /Version\/(\d+).*Safari/],
]

function browserOf(userAgent: string) {
  for (const [name, version] of BROWSERS) {
    const [, major] = version.exec(userAgent) ?? []
    if (major) return `${name} ${major}`
  }
  return 'Browser'
}

function systemOf(userAgent: string) {
  // Android comes before the table, since its user agents also say Linux and would end there.
  const [, android] = /Android (\d+)/.exec(userAgent) ?? []
  if (android) return `Android ${android}`
  // `OS 17_5` gives `iOS 17`; without a version, `trim` leaves `iOS`.
  if (/iPhone|iPad|iPod/.test(userAgent)) return `iOS ${/OS (\d+)_/.exec(userAgent)?.[1] ?? ''}`.trim()
  return SYSTEMS.find(([, sign]) => sign.test(userAgent))?.[0]
}

const SYSTEMS: [string, RegExp][] = [
  ['Windows', /Windows/],
  ['ChromeOS', /CrOS/],
  ['macOS', /Mac OS X|Macintosh/],
  ['Linux', /Linux/],
]

function deviceOf(userAgent: string) {
  // Android phones say `Mobile`; an Android without it counts as a tablet.
  if (/iPad|Tablet/i.test(userAgent) || (/Android/.test(userAgent) && !/Mobile/.test(userAgent)))
    return 'Tablet'
  return /Mobi|iPhone|Android/i.test(userAgent) ? 'Phone' : 'Computer'
}
