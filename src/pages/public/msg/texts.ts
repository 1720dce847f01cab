const longestText = 2000

/** A "<" begins a tag only before a letter or a slash: "价格<100 还是 >200" holds none. */
const plainText = (text: string) => text.replace(/<br>/g, '\n').replace(/<[a-z/][^>]*>/gi, '').replace(/&nbsp;/g, '  ')

/** What of a draft goes out as one message, and what is left for the next. The cut never splits a glyph's two units. */
export function cutDraft(draft: string) {
  const text = plainText(draft)
  const end = /[\uD800-\uDBFF]/.test(text.charAt(longestText - 1)) ? longestText - 1 : longestText
  return { message: text.slice(0, end), rest: text.slice(end) }
}
