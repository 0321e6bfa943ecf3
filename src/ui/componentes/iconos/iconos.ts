/*
 * Builds the application's icons from the raw drawings of Tabler, without using its React
 * components. Each drawing goes once through `icono`, when the module loads, and comes out as a
 * memoised component that paints its strokes as a single path. Colour is taken from the
 * surrounding text and size from a prop, so an icon needs no styles of its own. A drawing that
 * cannot be joined safely throws during loading, so a bad choice shows up at once and not when its
 * screen opens.
 */
import { __iconNode as AlertTriangle } from '@tabler/icons-react/icons/IconAlertTriangle';
import { __iconNode as ArrowDown } from '@tabler/icons-react/icons/IconArrowDown';
import { __iconNode as ArrowLeft } from '@tabler/icons-react/icons/IconArrowLeft';
import { __iconNode as ArrowsExchange } from '@tabler/icons-react/icons/IconArrowsExchange';
import { __iconNode as ArrowUp } from '@tabler/icons-react/icons/IconArrowUp';
import { __iconNode as Barcode } from '@tabler/icons-react/icons/IconBarcode';
import { __iconNode as BuildingBank } from '@tabler/icons-react/icons/IconBuildingBank';
import { __iconNode as BuildingStore } from '@tabler/icons-react/icons/IconBuildingStore';
import { __iconNode as Calendar } from '@tabler/icons-react/icons/IconCalendar';
import { __iconNode as Cash } from '@tabler/icons-react/icons/IconCash';
import { __iconNode as CashRegister } from '@tabler/icons-react/icons/IconCashRegister';
import { __iconNode as ChartBar } from '@tabler/icons-react/icons/IconChartBar';
import { __iconNode as Check } from '@tabler/icons-react/icons/IconCheck';
import { __iconNode as ChevronDown } from '@tabler/icons-react/icons/IconChevronDown';
import { __iconNode as ChevronLeft } from '@tabler/icons-react/icons/IconChevronLeft';
import { __iconNode as ChevronRight } from '@tabler/icons-react/icons/IconChevronRight';
import { __iconNode as Clock } from '@tabler/icons-react/icons/IconClock';
import { __iconNode as CreditCard } from '@tabler/icons-react/icons/IconCreditCard';
import { __iconNode as DeviceDesktop } from '@tabler/icons-react/icons/IconDeviceDesktop';
import { __iconNode as DeviceFloppy } from '@tabler/icons-react/icons/IconDeviceFloppy';
import { __iconNode as Download } from '@tabler/icons-react/icons/IconDownload';
import { __iconNode as Droplet } from '@tabler/icons-react/icons/IconDroplet';
import { __iconNode as Eye } from '@tabler/icons-react/icons/IconEye';
import { __iconNode as EyeOff } from '@tabler/icons-react/icons/IconEyeOff';
import { __iconNode as FileText } from '@tabler/icons-react/icons/IconFileText';
import { __iconNode as Headphones } from '@tabler/icons-react/icons/IconHeadphones';
import { __iconNode as HelpCircle } from '@tabler/icons-react/icons/IconHelpCircle';
import { __iconNode as InfoCircle } from '@tabler/icons-react/icons/IconInfoCircle';
import { __iconNode as Keyboard } from '@tabler/icons-react/icons/IconKeyboard';
import { __iconNode as LayoutDashboard } from '@tabler/icons-react/icons/IconLayoutDashboard';
import { __iconNode as ListCheck } from '@tabler/icons-react/icons/IconListCheck';
import { __iconNode as Lock } from '@tabler/icons-react/icons/IconLock';
import { __iconNode as Message } from '@tabler/icons-react/icons/IconMessage';
import { __iconNode as Minus } from '@tabler/icons-react/icons/IconMinus';
import { __iconNode as Note } from '@tabler/icons-react/icons/IconNote';
import { __iconNode as Notebook } from '@tabler/icons-react/icons/IconNotebook';
import { __iconNode as Package } from '@tabler/icons-react/icons/IconPackage';
import { __iconNode as Palette } from '@tabler/icons-react/icons/IconPalette';
import { __iconNode as Pencil } from '@tabler/icons-react/icons/IconPencil';
import { __iconNode as Percentage } from '@tabler/icons-react/icons/IconPercentage';
import { __iconNode as Phone } from '@tabler/icons-react/icons/IconPhone';
import { __iconNode as Pin } from '@tabler/icons-react/icons/IconPin';
import { __iconNode as PlayerPause } from '@tabler/icons-react/icons/IconPlayerPause';
import { __iconNode as PlayerPlay } from '@tabler/icons-react/icons/IconPlayerPlay';
import { __iconNode as PlayerSkipBack } from '@tabler/icons-react/icons/IconPlayerSkipBack';
import { __iconNode as PlayerSkipForward } from '@tabler/icons-react/icons/IconPlayerSkipForward';
import { __iconNode as Plus } from '@tabler/icons-react/icons/IconPlus';
import { __iconNode as Printer } from '@tabler/icons-react/icons/IconPrinter';
import { __iconNode as ReceiptRefund } from '@tabler/icons-react/icons/IconReceiptRefund';
import { __iconNode as Refresh } from '@tabler/icons-react/icons/IconRefresh';
import { __iconNode as Scale } from '@tabler/icons-react/icons/IconScale';
import { __iconNode as Search } from '@tabler/icons-react/icons/IconSearch';
import { __iconNode as SearchOff } from '@tabler/icons-react/icons/IconSearchOff';
import { __iconNode as Send } from '@tabler/icons-react/icons/IconSend';
import { __iconNode as Settings } from '@tabler/icons-react/icons/IconSettings';
import { __iconNode as ShoppingCart } from '@tabler/icons-react/icons/IconShoppingCart';
import { __iconNode as Tag } from '@tabler/icons-react/icons/IconTag';
import { __iconNode as Trash } from '@tabler/icons-react/icons/IconTrash';
import { __iconNode as Truck } from '@tabler/icons-react/icons/IconTruck';
import { __iconNode as Users } from '@tabler/icons-react/icons/IconUsers';
import { __iconNode as X } from '@tabler/icons-react/icons/IconX';
import { type ComponentProps, type ComponentType, createElement, memo } from 'react';

/** 20 px en botones; 17 en botones chicos; 23 en el riel. */
export type PropiedadesDeIcono = Omit<ComponentProps<'svg'>, 'ref' | 'stroke'> & { size?: number };
/**
 * What screens receive when an icon is passed as a prop: the component itself, not an element
 * already created, so whoever paints it decides the size.
 */
export type Icono = ComponentType<PropiedadesDeIcono>;

/**
 * Pairs of tag and attributes. `icono` skips the tag and reads only `d`, so a shape without `d`,
 * such as a circle, is recognised by that absence and rejected.
 */
type Dibujo = readonly (readonly [string, { d?: string }])[];

/**
 * Shared by every icon and placed before the caller's props, which can therefore replace any of
 * these values, even `aria-hidden` when an icon stands alone. The stroke width is in units of the
 * 24-unit box and shrinks with the icon: at 20 px it is 1.9 × 20 / 24, about 1.6 px; at 17 px,
 * about 1.35.
 */
const COMUN = {
  viewBox: '0 0 24 24',
  fill: 'none',
  stroke: 'currentColor',
  strokeWidth: 1.9,
  strokeLinecap: 'round',
  strokeLinejoin: 'round',
  // Acompaña a un texto o a un botón con nombre: quien no ve la pantalla no lo necesita.
  'aria-hidden': true,
} as const;

/**
 * Joins the `d` of all the strokes with nothing in between: "M5 12l5 5" and "M9 3v4" become "M5
 * 12l5 5M9 3v4", and the capital M moves the pen to an absolute point, so the second stroke stays
 * where it was. A lowercase m would count from the end of the previous stroke. `relleno` is a
 * second path, painted solid over the first; without it nothing is added. It must be called at
 * module level: calling it while rendering would create a new component type each time, and React
 * would remount the icon.
 */
const icono = (dibujo: Dibujo, relleno?: string): Icono => {
  // De un solo trazo: son la mitad de lo que hay en pantalla, y cada trazo de más se paga al abrir el cobro.
  const d = dibujo.map(([, trazo]) => trazo.d).join('');
  // Un círculo se perdería, y un trazo que siguiera a otro saldría en otro lado.
  if (!dibujo.every(([, trazo]) => trazo.d?.startsWith('M')))
    throw new Error(`Este dibujo no cabe en un trazo: ${d}`);
  // biome-ignore lint/correctness/noComponentHookFactories: corre una vez por icono, al cargar el módulo
  const Dibujado: Icono = ({ size = 20, ...resto }) =>
    createElement(
      'svg',
      { ...COMUN, width: size, height: size, ...resto },
      createElement('path', { d }),
      relleno && createElement('path', { d: relleno, fill: 'currentColor' }),
    );
  // Casi nunca cambian.
  return memo(Dibujado);
};

/** El único con relleno: donde está, algo se puede escuchar. */
const Reproducir: Dibujo = [['path', { d: 'M12 3a9 9 0 1 0 0 18a9 9 0 1 0 0 -18' }]];

// Secciones
export const IconResumen = icono(LayoutDashboard);
/**
 * Drawings are imported without the "Icon" prefix so that they do not clash with these exports,
 * some of which carry the name Tabler uses, such as `IconTruck`.
 */
export const IconCart = icono(ShoppingCart);
export const IconBook = icono(Notebook);
export const IconBox = icono(Package);
export const IconTruck = icono(Truck);
export const IconCash = icono(Cash);
export const IconChart = icono(ChartBar);
export const IconUsers = icono(Users);
/**
 * The export is named for its use and not for its drawing, here some headphones; the drawing can
 * change without touching the screens that import it.
 */
export const IconManual = icono(Headphones);
export const IconSucursales = icono(BuildingStore);
export const IconGear = icono(Settings);

// Mostrador y dinero
export const IconScan = icono(Barcode);
export const IconCajon = icono(CashRegister);
export const IconDevolucion = icono(ReceiptRefund);
export const IconNota = icono(Note);
export const IconPin = icono(Pin);
/**
 * The pause sign; `IconContinuar`, further down, is its play counterpart.
 */
export const IconEspera = icono(PlayerPause);
export const IconTarjeta = icono(CreditCard);
export const IconBanco = icono(BuildingBank);
export const IconTag = icono(Tag);
export const IconScale = icono(Scale);
export const IconDrop = icono(Droplet);
export const IconPercent = icono(Percentage);

// Acciones
export const IconPlus = icono(Plus);
export const IconMenos = icono(Minus);
export const IconX = icono(X);
export const IconEdit = icono(Pencil);
export const IconTrash = icono(Trash);
export const IconLupa = icono(Search);
/**
 * The crossed-out version of the magnifying glass in `IconLupa`.
 */
export const IconNoHay = icono(SearchOff);
export const IconCambio = icono(ArrowsExchange);
export const IconSend = icono(Send);
export const IconPaleta = icono(Palette);
export const IconTeclado = icono(Keyboard);
export const IconDisco = icono(DeviceFloppy);
export const IconComputadora = icono(DeviceDesktop);
export const IconImprimir = icono(Printer);
export const IconActualizar = icono(Refresh);
export const IconDescargar = icono(Download);
/**
 * Outline only, with no circle; the solid triangle inside a circle is `IconTutorial`.
 */
export const IconContinuar = icono(PlayerPlay);
export const IconRetroceder = icono(PlayerSkipBack);
export const IconAdelantar = icono(PlayerSkipForward);
/**
 * The triangle goes from (10, 8.6) down to (10, 15.4), on to the tip at (15.6, 12) and back. Its
 * height is centred on 12, like the circle of radius 9 around (12, 12), so it stays inside the
 * ring. If either changes, the other has to be adjusted, since both share the same 24-unit box.
 */
export const IconTutorial = icono(Reproducir, 'M10 8.6v6.8l5.6-3.4z');
export const IconArrowDown = icono(ArrowDown);
export const IconArrowUp = icono(ArrowUp);

// Señales
export const IconCheck = icono(Check);
export const IconAlert = icono(AlertTriangle);
export const IconInfo = icono(InfoCircle);
export const IconHelp = icono(HelpCircle);
export const IconClock = icono(Clock);
export const IconCalendario = icono(Calendar);
export const IconLock = icono(Lock);
export const IconEye = icono(Eye);
export const IconEyeOff = icono(EyeOff);
export const IconChat = icono(Message);
export const IconList = icono(ListCheck);
export const IconFile = icono(FileText);
export const IconTelefono = icono(Phone);
export const IconFlechaIzquierda = icono(ArrowLeft);
/**
 * Without a direction in its name, it points down; the sideways ones are separate drawings, so
 * none needs to be rotated with styles.
 */
export const IconChevron = icono(ChevronDown);
export const IconChevronDerecha = icono(ChevronRight);
export const IconChevronIzquierda = icono(ChevronLeft);
