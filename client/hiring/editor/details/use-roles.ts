/*
 * Loads the role templates and gives back pick, which sets the role of a job and may fill the job
 * from that role's template. Where there is work to lose it asks first; a refusal still sets the
 * role but leaves the rest alone.
 */
import { toast } from 'sonner'
import type { Job } from '../../../../model/hiring/job'
import type { RoleTemplate } from '../../../../model/hiring/role-template'
import { textToRichDoc } from '../../../../model/rich/rich-doc-text'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { ask } from '../../../ui/ask'
import type { JobEditor } from '../use-job-editor'

/** The role library, and what picking one of its roles does to the job. */
export function useRoles({ job, change, tick }: JobEditor) {
  const { data: roles = [] } = useLoaded(() => rpc('hiring.templates'), [], {
    live: false,
    seenAs: 'hiring.templates',
  })
  const pick = async (roleId: string) => {
    tick('role')
    const role = roles.find(one => one.roleId === roleId)
    // Also the way out while roles has no data yet and is an empty list: the id is kept, nothing
    // is filled.
    if (!role) return change({ roleId })
    // Steps without blocks do not count as work, so a job with three bare steps and no questions
    // is filled without asking.
    const isBegun = job.form.length > 0 || job.steps.some(({ blocks }) => blocks.length > 0)
    const replaces =
      !isBegun ||
      (await ask({
        title: `Use the ${role.t} template?`,
        body: 'It replaces the form, the steps and the rubric. The title and description stay.',
        confirm: 'Replace',
        cancel: 'Keep mine',
        tone: 'warn',
      }))
    if (!replaces) return change({ roleId })
    change(filledFrom(role, job))
    toast.success(`Filled from ${role.t}. Change anything you like.`)
  }
  return { roles, pick }
}

/** What the company settled for the job itself stays, such as its contract and who the hire reports to. */
function filledFrom({ roleId, title, fn, about, form, steps, review, settings }: RoleTemplate, job: Job) {
  const { contract, onboarding, reportsTo } = job.settings
  // The about text and its rich form are set together so that they match. In settings the later
  // spreads win: the job's own three go over the template's, while others such as formIntro come
  // from the template.
  return {
    ...{ roleId, form, steps, review },
    title: job.title.trim() ? job.title : title,
    fn: job.fn || fn,
    ...(!job.about.trim() && { about, aboutDoc: textToRichDoc(about) }),
    settings: {
      ...settings,
      ...(contract && { contract }),
      ...(onboarding && { onboarding }),
      ...(reportsTo && { reportsTo }),
    },
  }
}
