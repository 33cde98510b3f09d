import type { MethodName } from './rpc'

/**
 * Whether a call only reads, told from its name: the client caches and repeats reads, and gives every change
 * a key. The service knows for certain; what a name gets wrong is listed in `MISNAMED`.
 */
export function isReadMethod(name: string) {
  const known = MISNAMED[name as MethodName]
  return known ? known === 'read' : READ_WORD.test(name) || OLDER_READ.test(name)
}

const MISNAMED: Partial<Record<MethodName, 'read' | 'change'>> = {
  'documents.open': 'read',
  'documents.pack': 'read',
  'documents.version': 'change',
  'export.pdf': 'read',
  'fields.defs': 'read',
  'fields.listed': 'read',
  'insights.people': 'read',
  'join.load': 'read',
  'people.access': 'read',
  'people.access.actions': 'read',
  'people.depts': 'read',
  'people.dir': 'read',
  'people.faces': 'read',
  'people.joining': 'read',
  'people.offboard': 'read',
  'people.payouts': 'read',
  'people.photo': 'read',
  'people.removed': 'read',
  'people.reveal': 'read',
  'push.webKey': 'read',
  'search.all': 'read',
  'records.suggest': 'read',
  'start.state': 'read',
  'time.approvals': 'read',
  'time.attendance.day': 'read',
  'time.attendance.month': 'read',
  'time.balances': 'read',
  'time.deductions.context': 'read',
  'time.hours': 'read',
  'time.leave.file': 'read',
  'time.locations': 'read',
  'time.locations.log': 'read',
  'time.locations.today': 'read',
  'time.people': 'read',
  'time.person.record': 'read',
  'time.reviews.record_for': 'read',
  'time.punch.handoff.status': 'read',
  'time.schedule': 'read',
  'time.schedule.cell': 'read',
  'undo.plan': 'read',
  'warnings.file': 'read',
  'warnings.issue': 'change',
}

const READ_WORD = new RegExp(
  `(^|[.:])(${[
    'boot|version|versions|page|list|get|me|mine|overview|today|home|history|search|preview|insights',
    'dashboard|board|calendar|options|perms|pictures|directory|issues|issue|project|mywork|visibility',
    'profiles|folder|queue|stats|summary',
  ].join('|')})$`,
  'i',
)

const OLDER_READ = /^legacy:api\w*(Boot|Get|List|Load|Version|History)$/
