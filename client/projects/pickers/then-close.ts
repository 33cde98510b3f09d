/** For menus that are done once something is picked. */
export const thenClose =
  <Picked>(onPick: (picked: Picked) => void, close: () => void) =>
  (picked: Picked) => {
    close()
    onPick(picked)
  }
