import type { ModelPing, PingedModel } from '../../../model/operator/vexo'

/** "large: works · spare: It answered with status 401" */
export const pingText = (ping: ModelPing) =>
  'main' in ping ? [ping.main, ping.fallback].flatMap(one => (one ? tell(one) : [])).join(' · ') : ping.note

const tell = ({ model, ok, note }: PingedModel) => `${model}: ${ok ? 'works' : note}`
