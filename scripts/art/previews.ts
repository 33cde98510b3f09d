// Draws the pictures of the pages into client/public/previews: npx tsx scripts/art/previews.ts
import { mkdirSync, writeFileSync } from 'node:fs'
import { scenes } from './scenes'

/**
 * Relative, so it resolves against the working directory: the command has to start at the
 * repository root.
 */
const folder = 'client/public/previews'

/**
 * Both strings set the same seven properties. A name left out of dark would keep its light value
 * there, because look puts the light set on .iso in either theme.
 */
const palette = {
  light:
    '--anatomy-paper:#fcfcfb;--anatomy-faint:#ebeae7;--anatomy-lo:#d2d1cc;--anatomy-mid:#9a9993;--violet:#7238da;--shade:#5a29b3;--shine:#8d5ce4',
  dark: '--anatomy-paper:#151515;--anatomy-faint:#383838;--anatomy-lo:#525252;--anatomy-mid:#808080;--violet:#8450e6;--shade:#5b2cb0;--shine:#a07af0',
}

/**
 * Ends at an open fill: so whatever uses it must append a colour.
 */
const surface = 'stroke:var(--anatomy-lo);fill:'
/**
 * Each key is a class name found in the scene markup. A path whose class has no entry here gets
 * just the base path rule, with no fill and no stroke colour.
 */
const inks = {
  top: `${surface}var(--anatomy-paper)`,
  left: `${surface}color-mix(in srgb,var(--anatomy-faint) 80%,var(--anatomy-paper))`,
  right: `${surface}color-mix(in srgb,var(--anatomy-faint) 40%,var(--anatomy-paper))`,
  vtop: 'fill:var(--violet)',
  vleft: 'fill:var(--shade)',
  vright: 'fill:var(--shine);stroke:var(--violet)',
  text: 'stroke:var(--anatomy-mid);stroke-width:2.6',
  soft: 'stroke:var(--anatomy-lo);stroke-width:2.6',
  onviolet: 'stroke:#fff;stroke-width:2.6;opacity:.85',
  strong: 'fill:var(--anatomy-mid)',
  dot: 'fill:var(--anatomy-lo)',
  white: 'fill:#fff;opacity:.85',
  cell: 'fill:var(--anatomy-faint);stroke:var(--anatomy-faint);stroke-width:2',
  ring: 'stroke:var(--anatomy-lo)',
  line: 'stroke:var(--anatomy-lo)',
  road: 'stroke:var(--anatomy-faint);stroke-width:5',
  hand: 'stroke:var(--anatomy-mid);stroke-width:1.8',
  shackle: 'stroke:var(--anatomy-mid);stroke-width:3',
  mark: 'stroke:#fff;stroke-width:1.6',
  tassel: 'stroke:var(--shade);stroke-width:1.6',
  papermark: 'stroke:var(--anatomy-paper);stroke-width:1.2',
  vline: 'stroke:var(--violet);stroke-width:1.8',
  bar: 'stroke:var(--violet);stroke-width:2.6',
  vring: 'stroke:var(--violet);stroke-width:3.5',
  vhandle: 'stroke:var(--violet);stroke-width:4',
  glass: 'fill:var(--violet);opacity:.12',
  track: 'stroke:var(--anatomy-faint);stroke-width:6;stroke-linecap:butt',
  vtrack: 'stroke:var(--violet);stroke-width:6;stroke-linecap:butt',
  veil: 'fill:var(--violet);opacity:.16',
  place: 'stroke:var(--violet);stroke-dasharray:2 2',
  thread: 'stroke:var(--violet);stroke-dasharray:.1 2.4',
}

/**
 * With no end frame given, the motion ends wherever the element itself stands, so raising a piece
 * needs no change here.
 */
const rise =
  '@keyframes rise{from{transform:translateY(18px)}}.risen{animation:rise 1s cubic-bezier(.2,.8,.2,1) backwards}' +
  '@media(prefers-reduced-motion:reduce){.risen{animation:none}}'

/**
 * Goes in ahead of the scene, so the pieces paint over it. Its colour is written out and does not
 * follow the palette.
 */
const halo =
  '<radialGradient id="h"><stop stop-color="#7238da" stop-opacity=".14"/><stop offset="1" stop-color="#7238da" stop-opacity="0"/></radialGradient>' +
  '<ellipse class="iso-halo" cx="130" cy="106" rx="116" ry="55" fill="url(#h)"/>'

function look(scene: string) {
  // The quotes are part of the test, so vline does not also pull in line. An element carrying two
  // classes would match neither.
  const used = Object.entries(inks).filter(([ink]) => scene.includes(`class="${ink}"`))
  return (
    `.iso{--anatomy-halo-opacity:1;${palette.light}}.iso[data-theme=dark]{${palette.dark}}` +
    '.iso-halo{opacity:var(--anatomy-halo-opacity)}' +
    'path{fill:none;stroke-width:.8;stroke-linejoin:round;stroke-linecap:round}' +
    used.map(([ink, style]) => `.${ink}{${style}}`).join('') +
    (scene.includes('class="risen"') ? rise : '')
  )
}

/** Neighbours in the same flat ink become one path. */
function joined(scene: string) {
  // Two text paths with d="M1 1L5 1" and d="M1 9L5 9" become one with d="M1 1L5 1M1 9L5 9". Each d
  // must open with an absolute M, or the joined part would start where the last one ended. Just
  // direct neighbours merge, which keeps the paint order.
  return scene.replace(
    /(<path class="(text|soft|onviolet|strong|dot|white|cell|mark)" d="[^"]*)"\/>(?:<path class="\2" d="([^"]*)"\/>)+/g,
    run => run.replaceAll(/"\/><path class="\w+" d="/g, ''),
  )
}

mkdirSync(folder, { recursive: true })
for (const [id, scene] of Object.entries(scenes)) {
  for (const theme of ['light', 'dark']) {
    // Both themes carry the same style and drawing; data-theme alone picks the colours.
    writeFileSync(
      `${folder}/${id}-${theme}.svg`,
      `<svg xmlns="http://www.w3.org/2000/svg" class="iso" data-theme="${theme}" viewBox="13 8.5 234 153"><style>${look(scene)}</style>${halo}${joined(scene)}</svg>\n`,
    )
  }
}
