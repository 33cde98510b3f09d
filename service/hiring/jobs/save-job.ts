import { slugOf } from '../../../model/hiring/careers'
import type { JobContent } from '../../../model/hiring/job'
import type { JobSave } from '../../../model/hiring/job-methods'
import { isCallStep, type JobStep, type StepBlock } from '../../../model/hiring/steps'
import { SUGGESTED_CRITERIA } from '../../../model/hiring/suggested-criteria'
import { textToRichDoc } from '../../../model/rich/rich-doc-text'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import { endEdition } from './editions'
import { checkCanManage, checkMayEdit } from './job-view'
import { Jobs } from './jobs'

/** Makes a draft, or keeps what an editor changed; what wasn't sent stays as it is. */
export function saveJob(call: ChangeCall, { id, rev, slug, ...sent }: JobSave) {
  const content = withOptionIds(sent)
  if (!id) {
    checkCanManage(call, content.managerId)
    // a role's description is plain text
    const aboutDoc = textToRichDoc(content.about ?? '')
    return addDraft(call, { ...blankJob(), aboutDoc, ...content, slug: slug ?? '' })
  }
  const before = call.seen(Jobs).need(id)
  checkMayEdit(call, before)
  if (content.managerId !== before.managerId) checkCanManage(call, content.managerId)
  const saved = call.records(Jobs).save({
    ...before,
    ...content,
    ...moved(call, before, slug),
    rev: rev ?? before.rev,
    changedAt: call.now.toISOString(),
  })
  endEdition(call, id)
  return saved
}

/** A new draft that asks the same, without its links and applicants. */
export function copyJob(call: ChangeCall, id: string) {
  const job = call.seen(Jobs).need(id)
  checkMayEdit(call, job)
  const { title, roleId, fn, location, workType, salaryMin, salaryMax, salaryShow } = job
  const { managerId, reviewers, about, aboutDoc, form, steps, review, settings } = job
  return addDraft(call, {
    ...{ title, roleId, fn, location, workType, salaryMin, salaryMax, salaryShow },
    ...{ managerId, reviewers, about, aboutDoc, form, steps, review, settings },
    ...{ slug: '', closesOn: '' },
  })
}

function addDraft(call: ChangeCall, content: JobContent) {
  const now = call.now.toISOString()
  return call.records(Jobs).add({
    ...content,
    slug: freeSlug(call, content.slug || content.title),
    status: 'draft',
    archived: false,
    oldSlugs: [],
    by: call.me.id,
    at: now,
    changedAt: now,
    publishedAt: '',
  })
}

const blankJob = (): JobContent => ({
  ...{ title: '', roleId: '', fn: '', slug: '', location: '', workType: 'full-time', closesOn: '' },
  ...{ salaryMin: null, salaryMax: null, salaryShow: true, managerId: '', reviewers: [] },
  ...{ about: '', aboutDoc: { type: 'doc', content: [] }, form: [], steps: [], settings: {} },
  review: {
    criteria: SUGGESTED_CRITERIA.slice(0, 3).map(one => ({ id: `c${randomText(6)}`, ...one })),
    blind: false,
    minReviewers: 1,
    passScore: 70,
  },
})

/** The new end of its address; whoever has an earlier one still gets here. */
function moved(
  call: ReadCall,
  { id, slug: old, oldSlugs }: { id: string; slug: string; oldSlugs: string[] },
  slug = old,
) {
  if (!slug || slug === old) return {}
  if (jobAt(call, slug, id)) refuse('Another job has this link name. Choose another one.')
  return { slug, oldSlugs: [...oldSlugs.filter(one => one !== slug), old] }
}

function freeSlug(call: ReadCall, text: string) {
  const wanted = slugOf(text).replace(/-+$/, '').slice(0, 54) || 'job'
  let slug = wanted
  for (let n = 2; jobAt(call, slug); n++) slug = `${wanted}-${n}`
  return slug
}

/** The job to which an address leads, also an earlier one of its own. */
export const jobAt = (call: ReadCall, slug: string, except = '') =>
  call.records(Jobs).first({ any: [{ slug }, { oldSlugs: { has: slug } }], id: { not: except } })

/** Answers are kept by the ids of their options, and editors send new options without one. */
function withOptionIds<Content extends { steps?: JobStep[] | undefined }>(content: Content): Content {
  const { steps } = content
  return steps
    ? {
        ...content,
        steps: steps.map(step => (isCallStep(step) ? step : { ...step, blocks: step.blocks.map(named) })),
      }
    : content
}

function named(block: StepBlock): StepBlock {
  const { options } = block
  return options
    ? { ...block, options: options.map(one => ({ ...one, id: one.id ?? randomText(6) })) }
    : block
}
