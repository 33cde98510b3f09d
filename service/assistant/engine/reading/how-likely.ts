/** What the chance that a skill is meant says, where the sayings were learned from */
export const [DOUBTED, LIKELY, SURELY, HARDLY] = [0.3, 0.5, 0.9, 0.02]
