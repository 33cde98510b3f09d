/**
 * Lets keyboard users jump past the header to the main content.
 */
export const SkipLink = () => (
  <a href="#main" className="ap-skip left-4 rounded-md bg-card px-4 py-3 font-medium shadow-float">
    Skip to content
  </a>
)
