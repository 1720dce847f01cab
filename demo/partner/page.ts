import { publishFile } from '../files'

/** Stands for the partner's own site: it sells, lists its orders, and asks the app around it for payment. */
export const partnerPage = publishFile('partner.html', {
  type: 'text/html; charset=utf-8',
  content: `<!doctype html>
<html lang="zh">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>惠享生活</title>
<style>
  body { margin: 0; font: 14px/1.5 system-ui, sans-serif; color: #333; background: #f3f6f5 }
  header { padding: 20px 16px 36px; color: #fff; background: linear-gradient(135deg, #0b9b78, #2cc0a0) }
  h1 { margin: 0; font-size: 20px }
  main { margin: -20px 12px 12px; display: grid; gap: 10px }
  section, main > p { display: flex; align-items: center; gap: 12px; margin: 0; padding: 12px; border-radius: 10px; background: #fff }
  img { width: 52px; height: 52px; border-radius: 8px }
  section div { flex: 1; min-width: 0 }
  small { display: block; color: #707070 }
  button { height: 36px; padding: 0 14px; border: 0; border-radius: 18px; font-size: 14px; color: #fff; background: #0b9b78 }
  button:disabled { color: #707070; background: none }
</style>
<header><h1></h1>演示用的合作方页面，付款由商城的收银台完成</header>
<main></main>
<template><section><img alt=""><div><b></b><small></small></div><button></button></section></template>
<script>
  const ask = (method, body) => fetch('/customer/api/demo/partner' + location.search, { method, body }).then(response => response.json())

  function askForPayment(arg) {
    const data = { name: 'postMessage', arg }
    if (!window.plus)
      return parent.postMessage({ type: 'WEB_INVOKE_APPSERVICE', data }, '*')
    const webviewIds = [plus.webview.currentWebview().parent().id]
    plus.webview.postMessageToUniNView({ type: 'WEB_INVOKE_APPSERVICE', args: { data, webviewIds } }, '__uniapp__service')
  }

  ask('GET').then(({ title, rows }) => {
    const list = document.querySelector('main')
    document.querySelector('h1').textContent = title
    list.innerHTML = rows?.length ? '' : '<p>暂无订单</p>'
    for (const { image, name, note, action, offerId, payment } of rows ?? []) {
      const row = document.querySelector('template').content.cloneNode(true)
      row.querySelector('img').src = image
      row.querySelector('b').textContent = name
      row.querySelector('small').textContent = note
      Object.assign(row.querySelector('button'), {
        textContent: action,
        disabled: !offerId && !payment,
        onclick: async () => askForPayment(payment ?? (await ask('POST', new URLSearchParams({ offerId }))).payment),
      })
      list.append(row)
    }
  })
</script>
</html>`,
})
