import { slugOf } from '../../../model/hiring/careers'
import type { JobContent } from '../../../model/hiring/job'
import type { JobSave } from '../../../model/hiring/job-methods'
import { isCallStep, type JobStep, type StepBlock } from '../../../model/hiring/steps'
import { SUGGESTED_CRITERIA } from '../../../model/hiring/suggested-criteria'
import { textToRichDoc } from '../../../model/rich/rich-doc-text'
import { copyJobGrade } from '../../grades'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { endEdition } from './editions'
import { checkCanManage, editableJob } from './job-view'
import { Jobs, type StoredJob } from './jobs'
import { tellManager } from './tell-manager'

/** Makes a draft, or keeps what an editor changed; what wasn't sent stays as it is. */
export function saveJob(call: ChangeCall, { id, rev, slug, ...sent }: JobSave) {
  const content = withOptionIds(sent)
  if (!id) {
    checkCanManage(call, content.managerId)
    // a role's description is plain text
    const aboutDoc = textToRichDoc(content.about ?? '')
    return addDraft(call, { ...blankJob(), aboutDoc, ...content, slug: slug ?? '' })
  }
  const before = editableJob(call, id)
  if (content.managerId !== before.managerId) checkCanManage(call, content.managerId)
  const isChosen = slug && slug !== before.slug
  const saved = call.records(Jobs).save({
    ...before,
    ...content,
    ...moved(call, before, isChosen ? slug : slugByTitle(call, before, content.title)),
    rev: rev ?? before.rev,
    changedAt: call.now.toISOString(),
  })
  endEdition(call, id)
  if (saved.managerId !== before.managerId) tellManager(call, saved.managerId, [saved])
  return saved
}

/** A new draft that asks the same and has the same grade, without its links and applicants. */
export function copyJob(call: ChangeCall, id: string) {
  const job = editableJob(call, id)
  const { title, roleId, fn, location, workType, salaryMin, salaryMax, salaryShow } = job
  const { managerId, reviewers, about, aboutDoc, form, steps, review, settings } = job
  const copy = addDraft(call, {
    ...{ title, roleId, fn, location, workType, salaryMin, salaryMax, salaryShow },
    ...{ managerId, reviewers, about, aboutDoc, form, steps, review, settings },
    ...{ slug: '', closesOn: '' },
  })
  copyJobGrade(call, id, copy)
  return copy
}

function addDraft(call: ChangeCall, content: JobContent) {
  const now = call.now.toISOString()
  const job = call.records(Jobs).add({
    ...content,
    slug: freeSlug(call, slugFrom(content.slug || content.title)),
    status: 'draft',
    archived: false,
    oldSlugs: [],
    by: call.me.id,
    at: now,
    changedAt: now,
    publishedAt: '',
  })
  tellManager(call, job.managerId, [job])
  return job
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

/** Until it's first published, the address follows the title, unless somebody chose it. */
function slugByTitle(call: ReadCall, { id, slug, title: old, publishedAt }: Rec<StoredJob>, title = old) {
  const [before, now] = [slugFrom(old), slugFrom(title)]
  const isChosen = slug !== before && slug.replace(/-\d+$/, '') !== before
  return publishedAt || isChosen || now === before ? slug : freeSlug(call, now, id)
}

/** The new end of its address; whoever has an earlier one still gets here. Nobody has one of a draft. */
function moved(call: ReadCall, { id, slug: old, oldSlugs, publishedAt }: Rec<StoredJob>, slug: string) {
  if (slug === old) return {}
  if (jobAt(call, slug, id)) refuse('Another job has this link name. Choose another one.')
  return { slug, oldSlugs: publishedAt ? [...oldSlugs.filter(one => one !== slug), old] : [] }
}

function freeSlug(call: ReadCall, wanted: string, except?: string) {
  let slug = wanted
  for (let n = 2; jobAt(call, slug, except); n++) slug = `${wanted}-${n}`
  return slug
}

const slugFrom = (text: string) => slugOf(text).replace(/-+$/, '').slice(0, 54) || 'job'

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
