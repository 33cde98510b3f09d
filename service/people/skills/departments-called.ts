import { FUNCTIONS } from '../../../model/people/choices'
import { normText } from '../../../model/words'
import { soundsOf } from '../../kernel/store/heard'

/** What is written in Bangla letters, by the name that departments mostly have. */
const IN_BANGLA: Record<string, string> = {
  ...{
    সুইং: 'sewing',
    সুয়িং: 'sewing',
    সেলাই: 'sewing',
    কাটিং: 'cutting',
    ফিনিশিং: 'finishing',
    প্যাকিং: 'packing',
  },
  ...{ কোয়ালিটি: 'quality', স্টোর: 'stores', অ্যাকাউন্টস: 'accounts', একাউন্টস: 'accounts', সেলস: 'sales' },
  ...{ মার্চেন্ডাইজিং: 'merchandising', প্রোডাকশন: 'production', উৎপাদন: 'production', সিকিউরিটি: 'security' },
  ...{ মেইনটেন্যান্স: 'maintenance', ফাইন্যান্স: 'finance', হিসাব: 'accounts', এইচআর: 'hr' },
}

export const JOBS_IN_BANGLA: Record<string, string> = {
  ...{ অপারেটর: 'operator', হেলপার: 'helper', সুপারভাইজার: 'supervisor', কাটার: 'cutter', ড্রাইভার: 'driver' },
  ...{ মার্চেন্ডাইজার: 'merchandiser', ম্যানেজার: 'manager', অফিসার: 'officer', ইন্সপেক্টর: 'inspector' },
  ...{ ডেভেলপার: 'developer', ডিজাইনার: 'designer', ইঞ্জিনিয়ার: 'engineer' },
}

/** Those who do a job, as they are called; “managers” may be all who lead others. */
export const JOBS_CALLED = [
  ...[
    'operator',
    'helper',
    'cutter',
    'inspector',
    'supervisor',
    'driver',
    'merchandiser',
    'officer',
    'guard',
  ],
  ...['cleaner', 'accountant', 'developer', 'designer', 'engineer', 'programmer', 'tester', 'writer'],
  ...[
    'technician',
    'mechanic',
    'electrician',
    'executive',
    'assistant',
    'teacher',
    'nurse',
    'cook',
    'intern',
  ],
].join('|')

/** How factories here call theirs, beside the functions that everybody can choose. */
export const DEPARTMENTS_CALLED = [
  ...FUNCTIONS,
  ...['sewing', 'cutting', 'finishing', 'packing', 'ironing', 'quality', 'stores', 'accounts', 'HR'],
  ...['merchandising', 'maintenance', 'security'],
  ...Object.keys(IN_BANGLA),
]

/** The department that somebody names, as it is compared: "The sewing section", "মার্চেন্ডাইজিং", "প্রোডাকশনে". */
export function departmentCalled(typed: string) {
  const name = normText(
    typed
      .replace(/\b(?:the|(?:department|dept|section|team|line|floor)s?|(?<=\S )(?:people|shift))\b/gi, '')
      .replace(HOLDERS, '$1s')
      .replace(/(?<=\S )(?:বিভাগ|সেকশন|ফ্লোর|লাইন|টিম|শিফট)(?:ের|র|ে)?(?![\p{L}\p{M}])/gu, ''),
  )
  const written = name.normalize('NFC')
  const [job, ...before] = written.split(' ').reverse()
  const title = BY_JOB.get(job?.replace(/(?:রা|দের)$/, '') ?? '')
  // "সুইং অপারেটর" are fewer than "সুইং"
  if (title) return [...before.reverse().map(word => BY_NAME.get(word) ?? word), title].join(' ')
  const spelled = [written, written.replace(JOINED_ENDING, '')]
  return (
    spelled.map(name => BY_NAME.get(name)).find(Boolean) ??
    spelled.map(name => BY_SOUND.get(soundIn(name, 'bangla'))).find(Boolean) ??
    written
  )
}

/** "Operatorder" */
const HOLDERS = new RegExp(`\\b(${JOBS_CALLED}|manager|leader)(?:ra|der)\\b`, 'gi')

/** ফিন্যান্স and ফিনান্স are Finance as well, and প্রডাকশন is Production; of fewer sounds there are too many words. */
function soundIn(name: string, script: 'latin' | 'bangla') {
  const heard = soundsOf(name.normalize('NFKC'))
  return heard?.script === script && heard.sounds.length > 2 ? heard.sounds : ''
}

/** "প্রোডাকশনের", "সেলাইয়ে" */
export const JOINED_ENDING = new RegExp('(?:(?:য়)?ের|র|(?:য়)?ে)$'.normalize('NFC'))

/**
 * Whether a job is of that kind of work, where no department is called so: a cutter's is cutting. A title that names no kind
 * of work, such as "Line leader", has that of whoever leads them.
 */
export const isWorkOf = (jobTitle: string, called: string, leadersTitle = ''): boolean =>
  names(jobTitle, called) ||
  (KINDS_OF_WORK.has(called) &&
    names(leadersTitle, called) &&
    ![...KINDS_OF_WORK].some(kind => names(jobTitle, kind)))

/** Those who do that kind of work, where no department is called so. “Managers” are all who lead others, whatever their titles. */
export function whoDoes<One extends { jobTitle: string }>(
  people: readonly One[],
  called: string,
  leaderOf: (one: One) => { jobTitle: string } | undefined,
) {
  const leads = new Set(ANY_MANAGER.test(called) ? people.map(leaderOf) : [])
  const leading = people.filter(one => leads.has(one))
  return leading.length
    ? leading
    : people.filter(one => isWorkOf(one.jobTitle, called, leaderOf(one)?.jobTitle))
}
export const ANY_MANAGER = /^managers?$/i

const names = (jobTitle: string, called: string) =>
  ` ${normText(jobTitle)}`.includes(` ${called.replace(/(?<=[a-z]{3})(?:ing|s)$/, '')}`)

const byName = (names: Record<string, string>) =>
  new Map(Object.entries(names).map(([bangla, name]) => [bangla.normalize('NFC'), name]))
const [BY_NAME, BY_JOB] = [IN_BANGLA, JOBS_IN_BANGLA].map(byName) as [
  Map<string, string>,
  Map<string, string>,
]

const BY_SOUND = new Map(
  DEPARTMENTS_CALLED.map(normText).flatMap(name => {
    const sounds = soundIn(name.replace('tion', 'shon'), 'latin')
    return sounds ? [[sounds, name]] : []
  }),
)

/** Where these are no departments, whoever has such a job is meant. */
export const KINDS_OF_WORK = new Set(DEPARTMENTS_CALLED.map(departmentCalled))
