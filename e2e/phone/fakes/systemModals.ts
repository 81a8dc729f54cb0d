import type { Device } from './device';
import { isOpenModal, textOf, type Placed, type View } from './views';

type Presented = { view: View; presenter: View['tag'] | undefined; isLeaving: boolean };
type Fire = (view: View, event: string) => void;

const nameOf = ({ view }: Presented) => `"${textOf(view).trim().slice(0, 40)}"`;

/** Milliseconds until iOS has dismissed a modal. Without an animation it still is no matter of the same moment. */
const dismissalOf = ({ props }: View) => (['slide', 'fade'].includes(String(props.animationType)) ? 500 : 50);

/** The modals that the system shows, and those that it is still taking away. */
export class SystemModals {
  private readonly presented = new Map<View['tag'], Presented>();

  constructor(
    private readonly device: Device,
    private readonly fire: Fire,
  ) {}

  update(placed: Placed[]): void {
    const open = new Map(placed.filter(({ view }) => isOpenModal(view)).map((each) => [each.view.tag, each]));
    for (const modal of this.presented.values()) {
      if (!modal.isLeaving && !open.has(modal.view.tag)) this.dismiss(modal);
    }
    for (const { view, ancestors } of open.values()) {
      const shown = this.presented.get(view.tag);
      if (!shown || shown.isLeaving) this.present(view, ancestors.findLast(isOpenModal)?.tag);
    }
  }

  /** A modal is presented from the one around it. While one is there, a second one from the same place never shows. */
  private present(view: View, presenter: Presented['presenter']): void {
    const modal = { view, presenter, isLeaving: false };
    const other = [...this.presented.values()].find((each) => each.presenter === presenter);
    if (other) this.device.fail(`Two system modals at once: ${nameOf(other)} and ${nameOf(modal)}`);
    this.presented.set(view.tag, modal);
    this.fire(view, 'topShow');
  }

  private dismiss(modal: Presented): void {
    modal.isLeaving = true;
    const end = () => this.presented.get(modal.view.tag) === modal && this.presented.delete(modal.view.tag);
    if (this.device.system === 'android') end();
    else this.device.clock.after(dismissalOf(modal.view), () => end() && this.fire(modal.view, 'topDismiss'));
  }
}
