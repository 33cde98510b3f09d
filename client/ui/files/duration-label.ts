/** "1:15" */
export function durationLabel(seconds: number) {
  // 75.9 is cut to 75, giving 1:15; 3600 gives 60:00.
  const whole = Math.floor(seconds)
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, '0')}`
}
