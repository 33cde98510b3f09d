/** Whoever doesn't work here reads no notice, with what tells which of them: "merchandiser applicants". */
export const OUTSIDERS =
  '(?:(?!(?:we|i|you|they|that|to|the|our|my|have|has|had|are|is|no|not|please|from|of|for|about|in|on|at|with|and)\\b)[a-z]+ ){0,2}?(?:candidates|applicants|interviewees|suppliers|vendors|buyers|customers|clients|visitors|guests|leads|prospects|contractors|subcontractors)'

export const isOutside = (whom: string) => new RegExp(`^${OUTSIDERS}$`, 'i').test(whom)
