/** Scheme and host of the service: a build setting, or where the page itself came from. */
export const SERVICE_ORIGIN: string = import.meta.env.VITE_SERVICE_ORIGIN || location.origin

/** Reviver for everything the service sends: links to files and letter checks arrive as paths. */
export function fileLinkReviver(_key: string, value: unknown) {
  return typeof value === 'string' && /^\/[fv]\/[\w-]/.test(value) ? SERVICE_ORIGIN + value : value
}
