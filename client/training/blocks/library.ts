/*
 * Gives each block type its label, hint, icon and colour tone, and arranges the types into the
 * groups offered when adding a block. Cards use blockLook for a block they have; the groups are
 * built with it once, when the module loads.
 */
import { BookOpen, CircleHelp, FileText, MessagesSquare, Mic, PenLine, Phone, Play } from 'lucide-react'
import { BLOCK_KINDS, type BlockType, blockType, type CourseBlock } from '../../../model/training/blocks'
import type { Tone } from '../../ui/tones'
import type { PaletteKind } from '../../ui/workplace/palette'

/**
 * Looked up by block type, so a new type needs an icon here.
 */
const ICONS = {
  reading: BookOpen,
  youtube: Play,
  file: FileText,
  quiz: CircleHelp,
  scenario: MessagesSquare,
  written: PenLine,
  voice: Mic,
  mock: Phone,
}
/**
 * The key type is taken from the families in BLOCK_KINDS, so a new family doesn't compile until it
 * has a tone.
 */
const TONES: Record<(typeof BLOCK_KINDS)[BlockType]['family'], Tone> = {
  teach: 'violet',
  check: 'info',
  judge: 'warn',
}

/**
 * Goes through blockType first, so the lookups below run on a known kind and not on the raw stored
 * type.
 */
export function blockLook({ type }: Pick<CourseBlock, 'type'>): PaletteKind {
  const kind = blockType(type)
  const { label, hint, family } = BLOCK_KINDS[kind]
  return { kind, label, hint, icon: ICONS[kind], tone: TONES[family] }
}

const group = (title: string, hint: string, kinds: BlockType[]) => ({
  ...{ title, hint },
  kinds: kinds.map(type => blockLook({ type })),
})

/**
 * Shown in this order. The types are listed by hand, so a new one can't be picked until it is
 * added to a group.
 */
export const BLOCK_LIBRARY_GROUPS = [
  group('Teach', 'Give them what they need to know', ['reading', 'youtube', 'file']),
  group('Check understanding', 'Marked automatically', ['quiz', 'scenario']),
  group('Scored by a person', 'Goes to the reviewer', ['written', 'voice', 'mock']),
]
