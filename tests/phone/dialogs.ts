import { expect } from 'vitest'
import { native } from './native'

/** A native dialog that waits for its answer. */
interface Dialog { text: string, title?: string, buttons: string[], answer: (choice: { index: number, value?: string }) => void }

/** The dialogs, sheets and toasts that the system draws, not the app. */
export function systemDialogs() {
  const dialogs: Dialog[] = []
  const toasts: string[] = []
  const open = (answer: Dialog['answer'], text: string, buttons: string[], title?: string) => {
    const dialog: Dialog = {
      text,
      title,
      buttons,
      answer(choice) {
        dialogs.splice(dialogs.indexOf(dialog), 1)
        answer(choice)
      },
    }
    dialogs.push(dialog)
  }
  return {
    dialogs,
    toasts,
    /** Waits for a dialog with this button, types into it and taps the button. Gives back the dialog's text. */
    async answer(button: string, value?: string) {
      const asking = () => dialogs.find(({ buttons }) => buttons.includes(button))
      await expect.poll(asking, { message: `a dialog with the button ${button}` }).toBeTruthy()
      const { buttons, text, answer } = asking()!
      answer({ index: buttons.indexOf(button), value })
      return text
    },
    nativeUI: native({
      toast: (text: string) => void toasts.push(text),
      alert: (text: string, answer: Dialog['answer'], title: string, button: string) => open(answer, text, [button], title),
      confirm: (text: string, answer: Dialog['answer'], title: string, buttons: string[]) => open(answer, text, buttons, title),
      prompt: (text: string, answer: Dialog['answer'], title: string, _tip: string, buttons: string[]) => open(answer, text, buttons, title),
      actionSheet: ({ title, cancel, buttons }: { title: string, cancel: string, buttons: { title: string }[] }, answer: Dialog['answer']) =>
        open(answer, title, [cancel, ...buttons.map(({ title }) => title)]),
    }),
  }
}
