import type { ComplianceBoot, ComplianceChanges } from '../../../model/compliance/boot'
import { type Copied, deviceCopy } from '../../core/device-copy'
import { watchAreas } from '../../core/live'
import { mergeRows } from '../../core/merge-rows'
import { rpc } from '../../core/rpc'

interface ComplianceData extends Copied {
  /** nothing until it was read for the first time */
  boot?: ComplianceBoot
}

const FRESH = 5000

let readAt = 0

const { subscribe, data, reload, save, hide, bringBack } = deviceCopy<ComplianceData>(
  { mark: '', error: '' },
  {
    read: readBoot,
    without: (known, ids) => inBoot(boot => withoutRecords(boot, ids))(known),
    failed: 'Something went wrong.',
  },
)

/** One person's filings and deadlines, shared by every screen that shows some. */
export const complianceStore = {
  data,
  subscribe(listener: () => void) {
    const stopListening = subscribe(listener)
    const stopWatching = watchAreas(['compliance', 'time', 'people', 'core'], reload)
    if (!data().boot || Date.now() - readAt > FRESH) void reload()
    return () => {
      stopListening()
      stopWatching()
    }
  },
  reload,
  /** Shows a change while `run` saves it, and takes it back when that is refused. */
  save: <Answer>(change: (boot: ComplianceBoot) => Partial<ComplianceBoot>, run: () => Promise<Answer>) =>
    save(
      inBoot(boot => ({ ...boot, ...change(boot) })),
      run,
    ),
  hide,
  bringBack,
}

async function readBoot({ boot, mark }: ComplianceData) {
  const answer = await rpc('legacy:apiKxBoot', mark || undefined)
  readAt = Date.now()
  return 'same' in answer ? undefined : { boot: merged(boot, answer), mark: answer.verC }
}

/** Lists that hold only what changed are laid over those that are known. */
function merged(
  boot: ComplianceBoot | undefined,
  answer: ComplianceBoot | ComplianceChanges,
): ComplianceBoot {
  if (!boot || !('partly' in answer)) return answer
  const { partly: _partly, gone, ...news } = answer
  const left = withoutRecords(boot, new Set(gone))
  return {
    ...news,
    tasks: laid(left.tasks, news.tasks),
    reqs: laid(left.reqs, news.reqs),
    files: laid(left.files, news.files),
    names: { ...boot.names, ...news.names },
  }
}

function laid<Item extends { id: string }>(items: Item[], changed: Item[]) {
  const { known, added } = mergeRows(items, changed)
  return [...known, ...added]
}

/** A task takes its files and requests along. */
function withoutRecords(boot: ComplianceBoot, ids: ReadonlySet<string>): ComplianceBoot {
  const stays = ({ id, task = '' }: { id: string; task?: string }) => !ids.has(id) && !ids.has(task)
  return {
    ...boot,
    tasks: boot.tasks.filter(stays),
    reqs: boot.reqs.filter(stays),
    files: boot.files.filter(stays),
  }
}

/** For what may not be there yet. */
const inBoot = (change: (boot: ComplianceBoot) => ComplianceBoot) => (known: ComplianceData) =>
  known.boot ? { ...known, boot: change(known.boot) } : known
