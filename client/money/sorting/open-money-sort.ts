import type { SortRequest } from '../../../model/money/sorting'
import { raise } from '../../core/app-events'

/** Opens what is proposed for the books over the page. */
export const openMoneySort = (request: SortRequest) => raise('vkx:money-sort', request)
