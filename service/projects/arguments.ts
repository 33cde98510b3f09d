import { z } from 'zod'

/** A colour of the palette by its name, or one of somebody's own. */
export const LABEL_COLOR = z.string().regex(/^([a-z]{3,10}|#[\da-f]{6})$/i, 'Choose one of the colours.')
