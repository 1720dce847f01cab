import { expect, it } from 'vitest'
import { skinByName, skinVariables } from '@/common/stores/skins'

it.each([
  ['red', '#fff', 'rgba(245, 34, 45, 1)'],
  ['orange', '#fff', 'rgba(254,92,21, 1)'],
  ['blue', '#fff', 'rgba(117, 146, 226, 1)'],
  ['gold', '#333', 'rgba(170, 142, 103, 1)'],
])('can be read in %s', (name, onPrimary, accent) => {
  expect(skinVariables(skinByName(name)!)).toMatchObject({ '--color-on-primary': onPrimary, '--color-accent': accent })
})
