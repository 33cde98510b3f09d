let loaded: ReturnType<typeof load> | undefined

/** Large, and needed in few of the processes. */
export const pdfjs = () => (loaded ??= load())

/** It puts functions of its own in the place of built-in ones: with its `JSON.stringify`, all that this process answers takes fifty times as long. */
async function load() {
  const builtIn = builtInFunctions()
  const library = await import('pdfjs-dist/legacy/build/pdf.mjs')
  // otherwise it comes with the first file, and replaces them again
  // @ts-expect-error: it says nothing of its types
  await import('pdfjs-dist/legacy/build/pdf.worker.mjs')
  for (const { owner, name, own } of builtIn)
    if (Object.getOwnPropertyDescriptor(owner, name)?.value !== own.value)
      Object.defineProperty(owner, name, own)
  return library
}

const builtInFunctions = () =>
  Object.values(Object.getOwnPropertyDescriptors(globalThis))
    .flatMap(({ value }) => [value, value?.prototype])
    .filter(owner => owner && /object|function/.test(typeof owner))
    .flatMap((owner: object) =>
      Object.entries(Object.getOwnPropertyDescriptors(owner))
        .filter(([, own]) => typeof own.value === 'function')
        .map(([name, own]) => ({ owner, name, own })),
    )
