/*
 * Gives a funnel stage's count, or 0 when the funnel lacks that stage.
 */
import type { HiringAnalytics } from '../../../model/hiring/analytics'

export const stageCount = ({ funnel }: Pick<HiringAnalytics, 'funnel'>, stage: string) =>
  funnel.find(({ key }) => key === stage)?.n ?? 0
