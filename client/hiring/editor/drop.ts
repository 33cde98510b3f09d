/** How what was dragged settles. */
export const DROP = { duration: 180, easing: 'cubic-bezier(.22, 1, .36, 1)' }
