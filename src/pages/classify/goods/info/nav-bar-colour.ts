/** The page's own navigation bar: see-through over the pictures, white below them. */
export function navBarColour(scrolled: number) {
  if (scrolled <= 44)
    return 'transparent'
  return scrolled > 144 ? '#fff' : `rgba(255, 255, 255,${((scrolled - 44) / 100).toFixed(2)})`
}
