/** One piece of teaching, or one check. */
export interface CourseBlock {
  id: string
  /** the lesson that holds it */
  lesson: string
  /** `video` is how some call `youtube` */
  type: BlockType | 'video'
  data: BlockData
}

export const BLOCK_KINDS = {
  reading: { label: 'Reading', hint: 'A short piece of text', family: 'teach' },
  youtube: { label: 'Video', hint: 'An unlisted YouTube link', family: 'teach' },
  file: { label: 'File', hint: 'A link to a document', family: 'teach' },
  quiz: { label: 'Quiz question', hint: 'Marked automatically', family: 'check' },
  scenario: { label: 'Customer scenario', hint: 'Pick the best reply', family: 'check' },
  written: { label: 'Written answer', hint: 'A person scores it', family: 'judge' },
  voice: { label: 'Voice pitch', hint: 'Recorded, then scored', family: 'judge' },
  mock: { label: 'Mock call', hint: 'A checklist someone ticks', family: 'judge' },
} as const
export type BlockType = keyof typeof BLOCK_KINDS

/** An unknown one shows as a reading. */
export function blockType(type: string): BlockType {
  if (type === 'video') return 'youtube'
  return Object.hasOwn(BLOCK_KINDS, type) ? (type as BlockType) : 'reading'
}

/** What a block holds, by its kind; what isn't set is absent. */
export interface BlockData {
  /** of a reading its text, of a file a line under the link */
  t?: string
  /** to read */
  minutes?: number
  /** key points, one a line */
  summary?: string
  url?: string
  name?: string
  q?: string
  /** what stands above the question; of a mock call the objection to practise */
  scenario?: string
  kind?: 'single' | 'multi' | 'tf'
  options?: AnswerOption[]
  /** of a question as a learner has it, which answers stand in which order */
  draw?: string
  points?: number
  /** nobody passes without it */
  mustKnow?: boolean
  rubric?: RubricLine[]
  /** the highest score of a line */
  max?: number
  /** what each score means, the lowest first */
  levels?: string[]
  /** the longest recording */
  maxSec?: number
  /** what the reviewer of a mock call ticks */
  items?: string[]
  /** optional only where this is false */
  required?: boolean
  timeSec?: number
  /** to read again after a wrong answer */
  reviewLesson?: string
  /** for reviewers alone */
  reviewerNote?: string
  /** of a video, how much must be seen; opened is enough without it */
  watchPct?: number
}

export interface AnswerOption {
  /** picks are kept by it, so that another order changes no answer; the service gives new ones theirs */
  id?: string
  t: string
  ok?: boolean
  why?: string
}

/** A plain text, unless it must be passed or has its own meanings of each score. */
export type RubricLine = string | { name: string; gate?: boolean; levels?: string[] }

export const rubricLineText = (line: RubricLine) => (typeof line === 'string' ? line : line.name)
export const isGateLine = (line: RubricLine) => typeof line !== 'string' && Boolean(line.gate)

export const HIGHEST_SCORE = 4
export const LONGEST_RECORDING = 180

const NEW_ANSWERS: BlockData = {
  ...{ q: '', kind: 'single', points: 1, mustKnow: false },
  options: [{ t: '', ok: true }, { t: '' }],
}

const NEW_BLOCKS: Record<BlockType, BlockData> = {
  reading: { t: '', minutes: 3 },
  youtube: { url: '', summary: '' },
  file: { name: '', url: '' },
  quiz: NEW_ANSWERS,
  scenario: NEW_ANSWERS,
  written: {
    q: '',
    rubric: ['Listens first', 'Links to their problem', 'Honest and correct', 'Asks for the demo'],
    max: HIGHEST_SCORE,
  },
  voice: {
    q: '',
    rubric: [
      ...['Opening and permission', 'Discovery', 'Value in their words'],
      ...['Honesty', 'Close', 'Bangla delivery'],
    ],
    max: HIGHEST_SCORE,
    maxSec: LONGEST_RECORDING,
  },
  mock: {
    q: 'Mock call with your buddy or manager playing the merchant.',
    items: [
      ...['Greets and asks permission', 'Asks about orders and messages'],
      ...['Handles the objection', 'Asks for the demo with a time'],
    ],
    scenario: '',
  },
}

export const newBlock = (type: BlockType, lesson: string): CourseBlock => ({
  ...{ id: randomId('b'), lesson, type },
  data: structuredClone(NEW_BLOCKS[type]),
})

export const randomId = (prefix: string) => prefix + Math.random().toString(36).slice(2, 8)

/** The block in a line, for lists. */
export function blockSummary({ type, data }: Pick<CourseBlock, 'type' | 'data'>) {
  const text = ownText(blockType(type), data).trim().replaceAll(/\s+/g, ' ')
  return text ? { text, empty: false } : { text: 'Empty. Open to fill it in.', empty: true }
}

function ownText(type: BlockType, { t, name, url, summary, q }: BlockData) {
  if (type === 'reading') return t ?? ''
  if (type === 'file') return name || url || ''
  return (type === 'youtube' ? summary || url : q) ?? ''
}

/** What a block still needs before it is published, each to follow "This block". */
export function blockProblems(block: Pick<CourseBlock, 'type' | 'data'>): string[] {
  const type = blockType(block.type)
  const { options = [], url } = block.data
  const isChoice = type === 'quiz' || type === 'scenario'
  const written = options.filter(({ t }) => t.trim())
  return [
    blockSummary(block).empty && 'is empty',
    isChoice && !options.some(({ ok }) => ok) && 'has no right answer marked',
    isChoice && written.length < 2 && 'needs at least two answers',
    isChoice &&
      written.length > 1 &&
      options.some(({ t, ok }) => ok && !t.trim()) &&
      'has an empty right answer',
    type === 'youtube' && url && !/youtube|youtu\.be/i.test(url) && 'needs a YouTube link',
  ].filter(problem => typeof problem === 'string' && problem !== '') as string[]
}

/** The video that a link leads to; empty where it is none. */
export const youtubeId = (link = '') =>
  /(?:youtu\.be\/|v=|\/(?:embed|shorts)\/)([\w-]{11})/.exec(link)?.[1] ?? ''
