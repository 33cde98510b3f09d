/*
 * Lists the guide's tasks for the job editor as plain data, each with an anchor name in `at` and,
 * for most, the editor tab it belongs to. The array order is the order of the tasks.
 */
import type { GuideMission } from '../../ui/workplace/guide/use-guide'
import type { EditorTab } from './editor-tabs'

interface JobMission extends GuideMission {
  /**
   * A closed set, so a misspelt id in the list fails type checking. A new mission needs its id
   * added here first.
   */
  id: 'role' | 'field' | 'knockout' | 'block' | 'drag' | 'pass' | 'link' | 'preview' | 'publish'
  /**
   * Left out for `publish`, which isn't tied to a tab.
   */
  tab?: EditorTab
}

/** What to do once to know the editor, in the order in which a job comes about. */
export const JOB_MISSIONS: JobMission[] = [
  { id: 'role', label: 'Pick a role (it fills the rest)', at: 'hd-role', tab: 'details' },
  { id: 'field', label: 'Add a form question', at: 'hf-add', tab: 'form' },
  { id: 'knockout', label: 'Set a knock-out rule', at: 'hf-field', tab: 'form' },
  { id: 'block', label: 'Add a block to a step', at: 'hj-lanes', tab: 'steps' },
  { id: 'drag', label: 'Drag a block to a new place', at: 'hj-block', tab: 'steps' },
  { id: 'pass', label: 'Set a pass mark', at: 'hj-timer', tab: 'steps' },
  { id: 'link', label: 'Make a link to share', at: 'hl-sources', tab: 'links' },
  { id: 'preview', label: 'See it on a phone', at: 'hp-device', tab: 'preview' },
  { id: 'publish', label: 'Publish', at: 'hj-publish' },
]
