import type { WorkItem } from '../../../model/projects/work'
import { SERVICE_ORIGIN } from '../../core/service-origin'

/** For passing on; it opens the item for whoever may see it. */
export const itemLink = ({ id }: Pick<WorkItem, 'id'>) =>
  `${SERVICE_ORIGIN}/?go=projects.issue&id=${encodeURIComponent(id)}`
