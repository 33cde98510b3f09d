import type { JobGrade } from '../../../model/grades/job-grade'
import { bandPosition, codeAndTitle, levelTitle } from '../../../model/grades/levels'
import { RUNS_GRADES } from '../../../model/grades/rights'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import { checkDecision, everyone } from '../../people'
import { currentFramework, ladders, needCurrentFramework, needLevel } from '../frameworks/frameworks'
import { type Pay, payChecks, payOn, underLegalMinimum } from '../history/pay'
import { isGradeAdmin } from '../rights'
import { JobGrades, jobBand, type StoredJobGrade } from './job-grades'

/** The grade of a job, for those who write that job; bands are for owners and People admins. */
export function jobGrade(call: ReadCall, job: string): JobGrade {
  const framework = currentFramework(call)
  const stored = standing(call, job)
  const { grade, on } = stored ?? {}
  const pay = payOfJob(stored)
  const amounts = hasRight(call, RUNS_GRADES)
  const { code = '', probationMonths = null, noticeEmployee = null, noticeEmployer = null } = on?.level ?? {}
  return {
    rev: grade?.rev ?? 0,
    framework: framework ? { name: framework.name, legal: framework.data.legal } : null,
    levels: (framework?.data.tracks ?? []).map(({ name, levels }) => ({
      name,
      levels: levels.map(level => ({ code: level.code, title: levelTitle(level), floor: level.floor })),
    })),
    from: code,
    to: (grade && ladders(call).levels.get(grade.to)?.level.code) ?? code,
    offer: grade?.offer ?? null,
    reason: grade?.reason ?? '',
    band: grade && amounts ? jobBand(call, grade) : null,
    split: pay && { lines: pay.lines },
    checks: on && pay ? payChecks(on, pay).filter(({ code }) => amounts || code !== 'band') : [],
    outOfBand: Boolean(grade && isOutside(call, grade)),
    reviewed: grade?.reviewed ? { by: everyone(call).nameOf(grade.reviewed.by) } : null,
    can: { review: Boolean(grade?.isOpen) && isGradeAdmin(call) && isOthers(call, grade) },
    ...{ probationMonths, noticeEmployee, noticeEmployer, amounts },
  }
}

/** Puts a job on a level or a range of them, with what is offered there; without a level, it has no grade. */
export function setJobGrade(
  call: ChangeCall,
  job: { id: string; title: string },
  { from, to, offer, reason }: Pick<JobGrade, 'from' | 'to' | 'offer' | 'reason'>,
) {
  const before = call.records(JobGrades).get(job.id)
  if (!from) {
    if (before) call.records(JobGrades).remove(job.id)
    return
  }
  const framework = needCurrentFramework(call)
  const lowest = needLevel(call, framework, from)
  const highest = needLevel(call, framework, to || from)
  const place = { framework: framework.id, from: lowest.id, to: highest.id, offer }
  const unlawful =
    offer !== null &&
    payChecks(lowest, payOn(lowest, offer, lowest.level.pay.basis)).find(({ level }) => level === 'block')
  if (unlawful) refuse(unlawful.text)
  const isOpen = isOutside(call, place)
  if (isOpen && !reason.trim()) refuse("This offer is outside the grade's band. Say why, then save.")
  const grade = {
    ...{ ...place, job: job.title, reason: isOpen ? reason.trim() : '', isOpen },
    ...{ by: call.me.id, at: call.now.toISOString(), reviewed: undefined },
  }
  const isSame =
    before && (['from', 'to', 'offer', 'reason'] as const).every(part => before[part] === grade[part])
  if (isSame) return
  call.records(JobGrades).put({ ...grade, id: job.id })
}

/** An offer outside the band waits to be checked again. */
export function copyJobGrade(call: ChangeCall, job: string, copy: { id: string; title: string }) {
  const found = call.records(JobGrades).get(job)
  if (!found) return
  const { framework, from, to, offer, reason } = found
  call.records(JobGrades).add({
    ...{ id: copy.id, job: copy.title, framework, from, to, offer, reason },
    ...{ by: call.me.id, at: call.now.toISOString(), isOpen: reason !== '' },
  })
}

/** The reason for an offer outside the band is good. */
export function reviewOffer(call: ChangeCall, job: string, seen: number) {
  const grade = call.records(JobGrades).need(job)
  const { by, at } = checkDecision(call, grade, {
    ...{ waits: grade.isOpen, decidedBy: grade.reviewed?.by, seen, about: grade.by },
  })
  call.records(JobGrades).change(job, { isOpen: false, reviewed: { by, at } })
}

/** Nobody but an owner finds the reason for their own offer good. */
const isOthers = ({ me }: ReadCall, grade?: Pick<StoredJobGrade, 'by'>) =>
  me.role === 'owner' || grade?.by !== me.id

/** What a contract says of a job's grade and pay. */
export function offeredPay(call: ReadCall, job: string) {
  const found = standing(call, job)
  if (!found) return undefined
  const { level } = found.on
  return {
    level: found.grade.from,
    since: found.grade.at,
    grade: codeAndTitle(level.code, levelTitle(level)),
    band: jobBand(call, found.grade),
    pay: payOfJob(found),
  }
}

/** Nothing for a job without a grade, or on a framework that isn't in use any more. */
function standing(call: ReadCall, job: string) {
  const grade = call.records(JobGrades).get(job)
  const on = grade && ladders(call).levels.get(grade.from)
  return grade && on?.framework.active ? { grade, on } : undefined
}

/** Whether somebody found the reason for paying this much for a job good. */
export function isOfferChecked(call: ReadCall, job: string, gross: number) {
  const found = standing(call, job)
  return Boolean(found?.grade.reviewed) && payOfJob(found)?.gross === gross
}

function payOfJob(found: ReturnType<typeof standing>) {
  const offer = found?.grade.offer ?? null
  return found && offer !== null ? payOn(found.on, offer, found.on.level.pay.basis) : null
}

/** Says by which legal minimum of a job's level this pay is too low; nothing where the law is kept. */
export function unlawfulPay(call: ReadCall, job: string, { gross, basic }: Pick<Pay, 'gross' | 'basic'>) {
  const found = standing(call, job)
  return found && underLegalMinimum(found.on, { gross, basic })
}

function isOutside(call: ReadCall, grade: Pick<StoredJobGrade, 'from' | 'to' | 'offer'>) {
  const { min = null, max = null } = jobBand(call, grade) ?? {}
  return (bandPosition(grade.offer, min, max) ?? 'in') !== 'in'
}
