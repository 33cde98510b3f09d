/*
 * Lists the tabs of the job editor with their labels and loads the code of each when it is first
 * shown. The keys double as the tab ids, so EditorTab and isEditorTab follow from the list and a
 * new entry needs no change to either.
 */
import { type ComponentType, lazy } from 'react'
import type { JobEditor } from './use-job-editor'

export interface JobTabProps {
  editor: JobEditor
}

/**
 * React's lazy wants a module with a default export, while the tabs are named exports, hence the
 * wrapping.
 */
const tab = (label: string, load: () => Promise<ComponentType<JobTabProps>>, isToLookAt = false) => ({
  label,
  /** whoever may not change the job can still use all of it */
  isToLookAt,
  Content: lazy(() => load().then(Content => ({ default: Content }))),
})

/** In the order in which a job is written. */
export const EDITOR_TABS = {
  details: tab('Details', () =>
    import('./details/job-details-tab').then(({ JobDetailsTab }) => JobDetailsTab),
  ),
  form: tab('Form', () => import('./form/job-form-tab').then(({ JobFormTab }) => JobFormTab)),
  steps: tab('Steps', () => import('./steps/job-steps-tab').then(({ JobStepsTab }) => JobStepsTab)),
  contract: tab('Contract', () =>
    import('./contract/job-contract-tab').then(({ JobContractTab }) => JobContractTab),
  ),
  courses: tab('Onboarding', () =>
    import('./onboarding/job-onboarding-tab').then(({ JobOnboardingTab }) => JobOnboardingTab),
  ),
  review: tab('Review', () => import('./review/job-review-tab').then(({ JobReviewTab }) => JobReviewTab)),
  links: tab('Links', () => import('./links/job-links-tab').then(({ JobLinksTab }) => JobLinksTab)),
  preview: tab(
    'Preview',
    () => import('./preview/job-preview-tab').then(({ JobPreviewTab }) => JobPreviewTab),
    true,
  ),
}
export type EditorTab = keyof typeof EDITOR_TABS

/**
 * Takes own keys alone, so an id such as "toString" is refused, which a plain "in" would accept.
 * Undefined and an empty id are refused too.
 */
export const isEditorTab = (id?: string): id is EditorTab => Boolean(id && Object.hasOwn(EDITOR_TABS, id))
