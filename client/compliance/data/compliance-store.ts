import type { ComplianceBoot, ComplianceChanges } from '../../../model/compliance/boot'
import { errorOr } from '../../core/error-texts'
import { onIdentityChange } from '../../core/identity'
import { listeners } from '../../core/listeners'
import { watchAreas } from '../../core/live'
import { rpc } from '../../core/rpc'

interface ComplianceData {
  /** nothing until it was read for the first time */
  boot?: ComplianceBoot
  /** why it couldn't be read */
  error: string
}

const FRESH = 5000

let data: ComplianceData = { error: '' }
let readAt = 0
let running: Promise<void> | undefined
/** whose answers count: those for somebody who signed out meanwhile don't */
let generation = 0
const changes = listeners()

/** One person's filings and deadlines as this device knows them: shared by every screen that shows some. */
export const complianceStore = {
  data: () => data,
  subscribe(listener: () => void) {
    const stopListening = changes.add(listener)
    const stopWatching = watchAreas(['compliance', 'time', 'core'], () => void read())
    if (Date.now() - readAt > FRESH) void read()
    return () => {
      stopListening()
      stopWatching()
    }
  },
  /** Brings it up to date, also with what was changed while another answer was on its way. */
  reload: () => (running ?? Promise.resolve()).then(read),
  /** What is changed on screen before the service has answered. */
  patch(change: (boot: ComplianceBoot) => Partial<ComplianceBoot>) {
    if (data.boot) show({ ...data, boot: { ...data.boot, ...change(data.boot) } })
  },
}

onIdentityChange(() => {
  generation++
  running = undefined
  readAt = 0
  show({ error: '' })
})

function read() {
  running ??= readOnce(generation).finally(() => {
    running = undefined
  })
  return running
}

async function readOnce(own: number) {
  try {
    const answer = await rpc('legacy:apiKxBoot', data.boot?.verC)
    if (own !== generation) return
    readAt = Date.now()
    if (!('same' in answer)) show({ error: '', boot: merged(data.boot, answer) })
    else if (data.error) show({ ...data, error: '' })
  } catch (error) {
    if (own === generation) show({ ...data, error: errorOr(error, 'Something went wrong.') })
  }
}

function show(next: ComplianceData) {
  data = next
  changes.tell()
}

/** Lists that hold only what changed are laid over those that are known. */
function merged(
  boot: ComplianceBoot | undefined,
  answer: ComplianceBoot | ComplianceChanges,
): ComplianceBoot {
  if (!boot || !('partly' in answer)) return answer
  const { partly: _partly, gone, ...news } = answer
  const left = new Set(gone)
  // a task takes its files and requests along
  const isLeft = ({ id, task = '' }: { id: string; task?: string }) => left.has(id) || left.has(task)
  const laid = <Item extends { id: string; task?: string }>(known: Item[], changed: Item[]) => {
    const newest = new Map(changed.map(item => [item.id, item]))
    const kept = known.flatMap(item => {
      const now = newest.get(item.id) ?? item
      newest.delete(item.id)
      return isLeft(item) ? [] : now
    })
    return [...kept, ...newest.values()]
  }
  return {
    ...news,
    tasks: laid(boot.tasks, news.tasks),
    reqs: laid(boot.reqs, news.reqs),
    files: laid(boot.files, news.files),
    names: { ...boot.names, ...news.names },
  }
}
