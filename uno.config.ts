import { defineConfig, presetIcons, presetWind3, transformerVariantGroup } from 'unocss'

export default defineConfig({
  presets: [
    presetWind3({ preflight: 'on-demand' }),
    // <view class="i-mingcute-home-4-line text-40rpx" />
    presetIcons({ extraProperties: { 'display': 'inline-block', 'vertical-align': 'middle', 'flex-shrink': '0' } }),
  ],
  transformers: [transformerVariantGroup()],
  theme: {
    colors: {
      primary: 'var(--sar-primary)',
      page: '#f5f5f5',
      ink: '#333333',
      weak: '#999999',
      line: '#f0f0f0',
    },
    textColor: {
      primary: 'var(--color-accent)',
      onPrimary: 'var(--color-on-primary)', // text-on-primary, in place of white on the skin's colour
    },
  },
  shortcuts: {
    'card': 'bg-white rounded-16rpx overflow-hidden',
    'safe-bottom': 'pb-[env(safe-area-inset-bottom)]',
  },
})
