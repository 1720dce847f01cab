/*
 * Serves the page on which a payment is approved, refused or left. Its script takes the PAY code
 * from the query, loads title and amount with a GET, and posts an approval or refusal; leaving
 * posts nothing, so the payment keeps its state. A `msg` in the answer is shown and the buttons
 * stay, otherwise they go, the parent window hears the decision and the page tries to close. The
 * script sits in a template literal, so a backslash meant for the browser has to be doubled.
 */
import type { StoredFile } from '../files'

/** Stands for every provider's own app and page: here the demo's shopper pays, is refused, or leaves. */
const page = `<!doctype html>
<html lang="zh">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>模拟收银台</title>
<style>
  body { margin: 0; min-height: 100vh; display: flex; flex-direction: column; align-items: center; font: 15px/1.6 system-ui, sans-serif; color: #333; background: #fff }
  h1 { margin: 22vh 0 0; font-size: 15px; font-weight: 400; color: #666 }
  #money { font-size: 44px; font-weight: 600; margin: 8px 0 4px }
  #note { color: #999; min-height: 24px; padding: 0 32px; text-align: center }
  main { margin-top: auto; width: 100%; max-width: 420px; box-sizing: border-box; padding: 24px 24px 48px; display: grid; gap: 12px }
  button { height: 48px; border: 0; border-radius: 24px; font-size: 16px; background: #f2f2f2; color: #333 }
  button.main { background: #1677ff; color: #fff }
</style>
<h1 id="title"></h1>
<div id="money"></div>
<div id="note">模拟收银台，不会产生真实扣款</div>
<main>
  <button class="main" data-decision="approve">确认付款</button>
  <button data-decision="refuse">银行拒绝</button>
  <button data-decision="leave">放弃付款</button>
</main>
<script>
  const [paycode] = /PAY\\d+/.exec(decodeURIComponent(location.search)) ?? ['']
  const show = (id, text) => document.getElementById(id).textContent = text
  const ask = (method, body) => fetch('/order/api/demo/payment/' + paycode, { method, body }).then(answer => answer.json())
  ask('GET').then(({ msg, title, money }) => msg ? show('note', msg) : (show('title', title), show('money', '￥' + money.toFixed(2))))
  document.querySelector('main').addEventListener('click', async ({ target: { dataset: { decision } } }) => {
    if (!decision)
      return
    const { msg } = decision === 'leave' ? {} : await ask('POST', new URLSearchParams({ decision }))
    if (msg)
      return show('note', msg)
    document.querySelector('main').remove()
    show('note', { approve: '付款已提交，请返回商城', refuse: '付款被银行拒绝，请返回商城', leave: '尚未付款，请返回商城' }[decision])
    parent.postMessage({ payment: decision }, '*')
    window.close()
  })
</script>
</html>`

/**
 * Expects the path without a leading slash or query. Any other path gives undefined, not an error.
 */
export function cashierPage(path: string): StoredFile | undefined {
  return path === 'demo/cashier' ? { type: 'text/html; charset=utf-8', content: page } : undefined
}
