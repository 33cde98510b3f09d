/** "Note on the packing list: …", "a note on the cutting task that …" belong to work, as a lead has a name. */
export const NOTE_ON_WORK =
  /(?<!\p{L})[Nn]ote on the (?![^:]{0,60}(?:lead|call|meeting|buyer|customer|client|supplier))\p{Ll}(?:[^:]{2,60}:|[^:]{2,60}? (?:task|item) that )/u
