/*
 * Opens the item page with the route's id, or an empty one if the route has none.
 */
import type { ProjectsPageProps } from '../pages'
import { ItemPage } from './item-page'

export const ItemRoute = ({ params }: ProjectsPageProps) => <ItemPage id={params.id ?? ''} />
