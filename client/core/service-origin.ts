/** Scheme and host of the service: a build setting, or where the page itself came from. */
export const SERVICE_ORIGIN: string = import.meta.env.VITE_SERVICE_ORIGIN || location.origin

/**
 * Reads everything that the service sends, where links to files and letter checks are paths. They are made whole in the text:
 * to go through all values of a long list takes several times as long as reading it.
 */
export const parseSent = (text: string) =>
  JSON.parse(text.replaceAll(/([:,[])"(?=\/[fv]\/[\w-])/g, `$1"${SERVICE_ORIGIN}`))
