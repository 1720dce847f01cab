/*
 * Builds one HTML string from a product: heading, first paragraph, cover, remaining paragraphs,
 * facts table, then the other pictures.
 */
import type { Product } from './products'

/**
 * Ends in a semicolon because the first column appends its own width and colour.
 */
const cell = 'padding:8px 10px;border:1px solid #eee;'

/** The goods' introduction, as a store writes it in the editor of its back office. */
export function introduction({ name, story, facts = {}, pictures }: Product) {
  const rows = Object.entries(facts).map(([term, value]) => `<tr><td style="${cell}width:30%;color:#999;">${term}</td><td style="${cell}">${value}</td></tr>`)
  // With an empty story `first` is undefined, which `join` turns into nothing.
  const [first, ...others] = story.map(paragraph => `<p style="margin:12px 0;line-height:1.8;">${paragraph}</p>`)
  return [
    `<h3 style="text-align:center;margin:16px 0;">${name}</h3>`,
    first,
    `<p><img src="${pictures[0]}" width="600" height="600"></p>`,
    ...others,
    rows.length ? `<table style="width:100%;border-collapse:collapse;font-size:13px;">${rows.join('')}</table>` : '',
    ...pictures.slice(1).map(src => `<p><img src="${src}" width="600" height="600"></p>`),
  ].join('')
}
