import { expect, it } from 'vitest'
import { prepareRichText } from '@/common/utils/rich-text'

it.each([
  ['keeps text and its looks', '<p style="color:red">Fresh <b>fruit</b></p>', '<p style="color:red">Fresh <b>fruit</b></p>'],
  ['drops scripts with their text', 'a<script>steal()</script>b<SCRIPT src=x></SCRIPT >', 'ab'],
  ['drops handlers', '<div onclick="steal()" class="x">a</div>', '<div class="x">a</div>'],
  ['drops a handler behind a quoted bracket', '<div class=">" onmouseover=steal()>a</div>', '<div class=">">a</div>'],
  ['drops frames', '<iframe src="https://elsewhere"></iframe>a', 'a'],
  ['drops script addresses', '<img src="javascript:steal()">', '<img style="max-width:100%;height:auto;vertical-align:top;">'],
  ['completes pictures', '<IMG src="/a.png">', '<img src="https://host/a.png" style="max-width:100%;height:auto;vertical-align:top;">'],
  ['drops a tag that never ends', 'a<img src=x onerror=steal() ', 'a'],
  ['bears nothing', null, ''],
])('%s', (_, html, clean) => {
  expect(prepareRichText(html, path => path.startsWith('/') ? `https://host${path}` : path)).toBe(clean)
})
