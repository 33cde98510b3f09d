import { z } from 'zod'

/** Tools send numbers and empty fields as they please; a list or an object is no text that anybody meant. */
export const sentText = z
  .union([z.string(), z.number(), z.null()], {
    error: ({ path = [] }) =>
      `Send “${path.map(String).join('.')}” as one text, like "${String(path.at(-1))}": "…".`,
  })
  .default(null)
  .transform(sent => String(sent ?? '').trim())
