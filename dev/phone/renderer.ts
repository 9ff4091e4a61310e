/** The native half of React Native's renderer: keeps what React commits, lays it out, and sends the views' events. */
import { ACROSS, axisOf, type Box, isModal, locate, type Node, type Props, scrollTo, shownIn } from './boxes';
import type { Phone } from './device';
import { layOut } from './layout';

/** Takes an event to the component that it is for. */
type Dispatch = (fiber: unknown, type: string, event: object) => void;

type Measures = 'left' | 'top' | 'x' | 'y' | 'width' | 'height';

export class Renderer {
  /** What React has committed last. */
  private nodes: Node[] = [];
  /** Whether that still has to be laid out. */
  isStale = false;
  /** The box of the app's window. */
  root?: Box;
  /** The tag of the field that has the focus. */
  focused?: number;
  private boxes = new Map<number, Box>();
  private dispatch: Dispatch = () => {};
  readonly safeArea: object;

  constructor(private readonly phone: Phone) {
    const { width, height, statusBar, navigationBar } = phone.device;
    this.safeArea = {
      frame: { x: 0, y: 0, width, height },
      insets: { top: statusBar, bottom: navigationBar, left: 0, right: 0 },
    };
  }

  /** The box that a view has now. Every commit makes new ones. */
  boxOf = (tag: number | undefined): Box | undefined => (tag === undefined ? undefined : this.boxes.get(tag));

  /** The app's window and those of the open modals, in the order in which they lie over each other. */
  get windows(): Box[] {
    if (!this.root) return [];
    const modals = shownIn(this.root).filter(isModal);
    return [this.root, ...modals.sort((one, other) => one.node.tag - other.node.tag)];
  }

  /** All that is on show in the one window that takes touches. */
  get shown(): Box[] {
    const window = this.windows.at(-1);
    return window ? shownIn(window) : [];
  }

  /** The global `nativeFabricUIManager`: ReactCommon/react/renderer/uimanager/UIManagerBinding.cpp. */
  get binding(): object {
    const clone = (node: Node, children: Node[] = [], props?: Props): Node => ({
      ...node,
      children: [...children],
      props: props ? { ...node.props, ...props } : node.props,
    });
    return {
      createNode: (tag: number, type: string, _root: number, props: Props, fiber: unknown): Node => ({
        ...{ tag, type, fiber },
        props: { ...props },
        children: [],
      }),
      cloneNodeWithNewProps: (node: Node, props: Props) => clone(node, node.children, props),
      cloneNodeWithNewChildren: (node: Node, children?: Node[]) => clone(node, children),
      // React hands the children over at once or appends them afterwards, depending on a flag.
      cloneNodeWithNewChildrenAndProps: (node: Node, ...given: [Props] | [Node[], Props]) =>
        given.length === 1 ? clone(node, [], given[0]) : clone(node, ...given),
      appendChild: (parent: Node, child: Node) => parent.children.push(child),
      createChildSet: (): Node[] => [],
      appendChildToSet: (set: Node[], child: Node) => set.push(child),
      completeRoot: (_root: number, nodes: Node[]) => {
        this.nodes = nodes;
        this.isStale = true;
      },
      registerEventHandler: (dispatch: Dispatch) => (this.dispatch = dispatch),
      dispatchCommand: ({ tag }: Node, name: string, given: number[]) =>
        this.phone.clock.after(0, () => this.obey(tag, name, given)),
      findShadowNodeByTag_DEPRECATED: (tag: number) => this.boxOf(tag)?.node,
      unstable_getCurrentEventPriority: () => 0,
      unstable_DefaultEventPriority: 0,
      unstable_DiscreteEventPriority: 1,
      unstable_ContinuousEventPriority: 2,
      unstable_IdleEventPriority: 4,
      sendAccessibilityEvent() {},
      setIsJSResponder() {},
      configureNextLayoutAnimation() {},
      ...this.measuring,
    };
  }

  /** ReactCommon/react/renderer/dom/DOM.cpp */
  get measuring(): object {
    type Tell = (...measures: number[]) => void;
    const read = (node: Node | null, ...names: Measures[]): number[] => {
      const box = this.boxOf(node?.tag);
      return names.map((name) => box?.[name] ?? 0);
    };
    return {
      measure: (node: Node | null, tell: Tell) => tell(...read(node, 'left', 'top', 'width', 'height', 'x', 'y')),
      measureInWindow: (node: Node | null, tell: Tell) => tell(...read(node, 'x', 'y', 'width', 'height')),
      getBoundingClientRect: (node: Node | null) => read(node, 'x', 'y', 'width', 'height'),
      measureLayout: (node: Node | null, ancestor: Node | null, fail: () => void, tell: Tell) => {
        let [left, top] = [0, 0];
        for (let box = this.boxOf(node?.tag); box; box = box.parent) {
          if (box.node.tag === ancestor?.tag) return tell(left, top, ...read(node, 'width', 'height'));
          left += box.left;
          top += box.top;
        }
        fail();
      },
      setNativeProps() {},
    };
  }

  send({ node }: Box, type: string, event: object = {}): void {
    this.phone.guard(() => this.dispatch(node.fiber, type, { target: node.tag, ...event }));
  }

  /** Lays the last commit out, and tells the views that are new or have moved. */
  mount(): void {
    const before = this.boxes;
    this.isStale = false;
    this.root = layOut(this.nodes, this.phone.device);
    this.boxes = new Map();
    const note = (box: Box) => {
      this.boxes.set(box.node.tag, box);
      box.scrolled = before.get(box.node.tag)?.scrolled ?? 0;
      box.children.forEach(note);
    };
    note(this.root);
    locate(this.root);
    for (const [tag, box] of this.boxes) this.announce(box, before.get(tag));
  }

  private announce(box: Box, old: Box | undefined): void {
    const { node, left, top, width, height } = box;
    if (node.props.onLayout) {
      const isKnown =
        old?.node.props.onLayout && (['left', 'top', 'width', 'height'] as const).every((at) => old[at] === box[at]);
      if (!isKnown) this.send(box, 'topLayout', { layout: { x: left, y: top, width, height } });
    }
    if (old) return;
    if (node.type === 'RNCSafeAreaProvider') this.send(box, 'topInsetsChange', this.safeArea);
    if (node.type.endsWith('ExpoCamera')) this.send(box, 'topCameraReady');
    if (node.props.autoFocus) this.focus(node.tag);
  }

  /** ReactTextInputManager.kt, ReactScrollViewCommandHelper.kt */
  private obey(tag: number, command: string, [x = 0, y = 0]: number[]): void {
    const box = this.boxOf(tag);
    if (!box) return;
    if (command === 'focus') this.focus(tag);
    if (command === 'blur' && tag === this.focused) this.focus(undefined);
    if (command !== 'scrollTo' && command !== 'scrollToEnd') return;
    const before = box.scrolled;
    scrollTo(box, command === 'scrollToEnd' ? Infinity : axisOf(box) === ACROSS ? x : y);
    if (box.scrolled !== before) this.tellScrolled(box);
  }

  focus(tag: number | undefined): void {
    if (tag === this.focused) return;
    const [left, entered] = [this.boxOf(this.focused), this.boxOf(tag)];
    this.focused = tag;
    if (left) this.send(left, 'topBlur');
    if (entered) this.send(entered, 'topFocus');
  }

  /** ScrollEvent.kt */
  tellScrolled(scroller: Box): void {
    const sizeOf = (box?: Box) => ({ width: box?.width ?? 0, height: box?.height ?? 0 });
    const isAcross = axisOf(scroller) === ACROSS;
    this.send(scroller, 'topScroll', {
      contentOffset: { x: isAcross ? scroller.scrolled : 0, y: isAcross ? 0 : scroller.scrolled },
      contentSize: sizeOf(scroller.children[0]),
      layoutMeasurement: sizeOf(scroller),
    });
  }
}
