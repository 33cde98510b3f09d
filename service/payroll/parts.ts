/** Where the parts of a long list begin that stand behind its first. */
export const restOf = (length: number, atOnce: number) =>
  Array.from({ length: Math.max(0, Math.ceil(length / atOnce) - 1) }, (_, place) =>
    String((place + 1) * atOnce),
  )
