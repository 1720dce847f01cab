/*
 * Checks that eight skins stay readable, using the contrast ratio of WCAG, whose minimum for small
 * text is 4.5.
 */
import { expect, it } from 'vitest'
import { skinByName, skinVariables } from '@/common/stores/skins'

/** The relative luminance of "rgba(245, 34, 45, 1)". */
function luminance(colour: string) {
  // The alpha value is matched as well, but falls away because only three parts are taken.
  const [red, green, blue] = colour.match(/\d+/g)!.map(part => Number(part) / 255).map(part => part > 0.04045 ? ((part + 0.055) / 1.055) ** 2.4 : part / 12.92)
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}

/**
 * The lighter colour has to come first; swapped, the ratio would drop below 1.
 */
const contrast = (background: string, text: string) => (luminance(background) + 0.05) / (luminance(text) + 0.05)

/** What a colour at 8 % looks like on white. */
const onWhite = (colour: string) => `rgb(${colour.match(/\d+/g)!.slice(0, 3).map(part => Math.round(255 * 0.92 + Number(part) * 0.08)).join()})`

it.each([
  ['red', '#fff'],
  ['orange', '#fff'],
  ['blue', '#fff'],
  ['purple', '#fff'],
  ['pink_light_1', '#fff'],
  ['brown', '#fff'],
  ['gold', '#333'],
  ['orange_light_1', '#333'],
])('small texts can be read in %s, and on it', (name, onPrimary) => {
  const skin = skinVariables(skinByName(name)!)
  // The accent colour must be readable both on the grey page and on the skin's own tint.
  for (const background of ['rgb(245, 245, 245)', onWhite(skin['--color-tint'])])
    expect(contrast(background, skin['--color-accent'])).toBeGreaterThanOrEqual(4.5)
  expect(skin['--color-on-primary']).toBe(onPrimary)
})
