import type { VexoTask } from '../../../model/assistant/conversation'
import type { VexoPage } from '../../../model/assistant/page'
import type { ReadCall } from '../../kernel/call'
import { type Skill, type Slots, Unclear } from '../../kernel/skill'

/** Finds out whom and what the words for a skill mean, and asks for what is missing. */
export async function readValues(
  _call: ReadCall,
  { takes }: Skill,
  raw: Record<string, unknown>,
  _context: { page: VexoPage; task?: VexoTask | undefined },
) {
  for (const [name, { question }] of Object.entries(takes as Slots))
    if (question && !raw[name]) throw new Unclear(name, { question, options: [] })
  return raw
}
