/** Where a text goes over into Bangla and back, which has a font and a voice of its own. */
export const banglaRuns = (text: string) =>
  text
    .split(/([\u0980-\u09FF][\u0980-\u09FF\s,.!?।]*)/)
    .map((run, place) => ({ text: run, isBangla: place % 2 === 1 }))
    .filter(run => run.text)
