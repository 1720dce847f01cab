/**
 * The runtime fades its own mask in and out. Hidden twice within a fade, as by two quick requests in a row, it stays for ever. This one
 * has the same looks, and doesn't fade.
 */
const mask = document.createElement('uni-toast')
mask.innerHTML = `<div class="uni-mask" style="background: transparent"></div>
<div class="uni-toast"><i class="uni-icon_toast uni-loading"></i><p class="uni-toast__content">loading...</p></div>`

export const showMask = () => document.body.append(mask)
export const hideMask = () => mask.remove()
