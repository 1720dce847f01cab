/** One page of the emoji panel each. */
export const chatEmojiPages = [
  '😀 😃 😄 😁 😆 😅 😂 🙂 🙃 😉 😊 😇 🥰 😍 🤩 😘 😗 ☺\uFE0F 😚 😛 😜 😝 🤑 🤗 🤔 😐 🤨 😑 😶 😏 😒 🙄 😬 😌 😔 😪 😴 😷 🤒 🤒',
  '🤕 🤢 🤮 🥵 🤧 🥶 🥴 🥳 😎 🤓 🧐 😕 😟 \uFE0F😯 😳 😲 🥺 😧 😰 😥 😢 😭 😱 😓 😫 🥱 😤 😡 😈',
].map(page => page.split(' ').map(emoji => ({ emoji })))
