import { type BlockKind, isAutoMarked, STEP_BLOCK_KINDS } from '../../../../model/hiring/steps'
import { BLOCK_ICONS, BLOCK_TONES } from '../../kit/looks'

export const BLOCK_TILES = Object.entries(STEP_BLOCK_KINDS).map(([kind, { label, hint }]) => ({
  ...{ kind, label, hint },
  icon: BLOCK_ICONS[kind as BlockKind],
  tone: BLOCK_TONES[kind as BlockKind],
}))

export const BLOCK_GROUPS = [
  { title: 'Marked automatically', kinds: BLOCK_TILES.filter(({ kind }) => isAutoMarked(kind as BlockKind)) },
  { title: 'A person scores', kinds: BLOCK_TILES.filter(({ kind }) => !isAutoMarked(kind as BlockKind)) },
]
