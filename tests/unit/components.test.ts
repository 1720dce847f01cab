import type { Node } from './tree'
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import Fold from '@/components/base/fold.vue'
import LoadImage from '@/components/base/load-image/load-image.vue'
import { mount, textOf } from './tree'
import './uni'

const src = 'https://shop.example/a.png'
const listenersOf = ({ props }: Node) => Object.keys(props).filter(name => /^on[A-Z]/.test(name))

it('a picture is one element in its box, and only a failure reaches the script', () => {
  const box = mount(LoadImage, { src })
  expect(listenersOf(box)).toEqual([])
  expect(box.children.map(child => [child.tag, listenersOf(child)])).toEqual([['img', ['onError']]])
})

it('a picture tells its page what became of it, and shows the page\'s own words meanwhile', async () => {
  const told: string[] = []
  const listeners = { onLoad: () => told.push('load'), onError: () => told.push('error') }
  const box = mount(LoadImage, { src, ...listeners }, { loading: () => '加载中', error: () => '没有图片' })
  expect(textOf(box)).toBe('加载中')
  const picture = box.children.find(({ tag }) => tag === 'image')!
  picture.props.onLoad()
  await nextTick()
  expect([textOf(box), told]).toEqual(['', ['load']])
  picture.props.onError()
  await nextTick()
  expect([textOf(box), told]).toEqual(['没有图片', ['load', 'error']])
})

it('a fold whose content is awaited is opened by its page, and no tap counts until it rests', async () => {
  vi.useFakeTimers()
  const told: unknown[] = []
  let fold: InstanceType<typeof Fold>
  const listeners = { onAsyncOpen: () => told.push('asked'), onChange: (isOpen: boolean) => told.push(isOpen) }
  const [, foot] = mount(Fold, { async: true, ref: (found: typeof fold) => fold = found, ...listeners }).children
  const tap = () => foot.props.onClick({ stopPropagation() {} })
  tap()
  fold!.expandedChange()
  tap()
  expect(told).toEqual(['asked', true])
  await vi.advanceTimersByTimeAsync(300)
  expect(textOf(foot)).toContain('收起')
  tap()
  expect(told).toEqual(['asked', true, false])
  vi.useRealTimers()
})
