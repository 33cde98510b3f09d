import type { VexoEngine } from '../../../model/assistant/settings'
import type { Settings } from '../../kernel/settings'

/** The models that a company may choose from; none while the operator configured none. */
export const modelsOf = (_settings: Settings): VexoEngine[] => []
