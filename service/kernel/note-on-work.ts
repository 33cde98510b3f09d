/** "Note on the packing list: …", "put a note on the cutting task that …" belong to work, as a lead has a name. */
export const NOTE_ON_WORK =
  /(?<!\p{L})[Nn]ote (?:on|to|for|under) (?:the |my |our )?(?:(?![^:]{0,60}(?:lead|call|meeting|buyer|customer|client|supplier))(?<=on the )\p{Ll}[^:]{2,60}:|[^:,]{2,60}? (?:task|item|work|job|kaj)(?!\p{L}))/u
