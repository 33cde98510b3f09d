import { safeHttpUrl } from '../web-address'

/** How an obligation is met, as each of its tasks shows it. */
export interface ComplianceGuide {
  summary: string
  /** ids of obligations to meet first */
  needs: string[]
  /** what to have ready */
  before: string[]
  steps: GuideStep[]
  links: GuideLink[]
  /** papers to keep */
  docs: string[]
  /** points to confirm with an adviser */
  notes: string
}

export interface GuideStep {
  t: string
  /** what happens */
  d: string
  /** an official page, and what to call it */
  u: string
  l: string
  /** the paper to upload at this step */
  doc: string
}

export interface GuideLink {
  l: string
  u: string
}

/** The same as people write it: one line for each item, with " | " between the parts of a step. */
export type GuideText = Record<keyof ComplianceGuide, string>

export const NO_GUIDE: ComplianceGuide = {
  summary: '',
  needs: [],
  before: [],
  steps: [],
  links: [],
  docs: [],
  notes: '',
}

export const guideToText = (guide: ComplianceGuide): GuideText => ({
  summary: guide.summary,
  needs: guide.needs.join(', '),
  before: guide.before.join('\n'),
  steps: guide.steps.map(({ t, d, u, doc }) => joined([t, d, u, doc])).join('\n'),
  links: guide.links.map(({ l, u }) => `${onePart(l)} | ${u}`).join('\n'),
  docs: guide.docs.join('\n'),
  notes: guide.notes,
})

/** A step whose link stays keeps what the link was called: the text has no place for that. */
export function guideFromText(text: GuideText, before: ComplianceGuide = NO_GUIDE): ComplianceGuide {
  const labels = new Map(before.steps.map(({ u, l }) => [u, l]))
  return {
    summary: text.summary.trim(),
    needs: text.needs
      .toUpperCase()
      .split(/[\s,;]+/)
      .filter(id => /^OB-\d+$/.test(id)),
    before: linesOf(text.before),
    steps: linesOf(text.steps)
      .map(line => {
        const [t = '', d = '', address = '', doc = ''] = line.split('|').map(part => part.trim())
        const u = safeHttpUrl(address)
        return { t, d, u, l: labels.get(u) ?? '', doc }
      })
      .filter(({ t }) => t),
    links: linesOf(text.links)
      .map(linkFrom)
      .filter(({ u }) => u),
    docs: linesOf(text.docs),
    notes: text.notes.trim(),
  }
}

function linkFrom(line: string): GuideLink {
  const place = line.lastIndexOf('|')
  const [l, u] = place > 0 ? [line.slice(0, place), line.slice(place + 1)] : ['', line]
  return { l: l.trim(), u: safeHttpUrl(u.trim()) }
}

function joined(parts: string[]) {
  const clean = parts.map(onePart)
  while (clean.length > 1 && !clean.at(-1)) clean.pop()
  return clean.join(' | ')
}

const onePart = (text: string) => text.replaceAll('|', '/').replaceAll(/[\r\n]+/g, ' ')

const linesOf = (text: string) =>
  text
    .split(/[\r\n]+/)
    .map(line => line.trim())
    .filter(Boolean)
