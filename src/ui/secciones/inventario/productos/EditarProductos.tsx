import { type ReactNode, useState } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { NombresDeEdicion } from '../../../../reglas/productos/edicionCambios.ts';
import {
  type AccionDeLote,
  accionesDeLote,
  type EstadoRenglonLote,
  problemaDeAccesosRapidos,
  SIN_ELECCION,
} from '../../../../reglas/productos/edicionDeVarios.ts';
import {
  cantidadDeProducto,
  unidadBaseProducto,
  unidadCorta,
} from '../../../../reglas/productos/unidades.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Campo } from '../../../piezas/controles/Campo.tsx';
import { Selector } from '../../../piezas/controles/Selector.tsx';
import { CampoDinero } from '../../../piezas/dinero/CampoDinero.tsx';
import { IconCheck } from '../../../piezas/iconos/iconos.ts';
import { CampoConUnidad } from '../../../temas/productos/CampoConUnidad.tsx';
import { ListaDeVarios } from '../../../temas/productos/ListaDeVarios.tsx';
import type { ColumnaDeLote } from '../../../temas/productos/TablaDeLote.tsx';
import { useCapturaDeLote } from '../../../temas/productos/useCapturaDeLote.ts';
import { AplicarATodos } from './AplicarATodos.tsx';
import { ElegirParaTodos } from './ElegirParaTodos.tsx';
import { useEstadoDeRenglones } from './useEstadoDeRenglones.ts';
import { useNombresDeEdicion } from './useNombresDeEdicion.ts';
import './EditarProductos.css';

interface Propiedades {
  ids: readonly string[];
  setIds: (ids: readonly string[]) => void;
  onCerrar: () => void;
  onVacia: () => void;
}

/** Lo escrito en cada renglón, por lo que se cambia: al pasar de una acción a otra no se pierde. */
const VACIO = { precio: '', costo: '', minimo: '' };
type SeEscribe = keyof typeof VACIO;
const seEscribe = (id: AccionDeLote['id']): id is SeEscribe => id in VACIO;

/** Cambia una misma cosa de muchos productos: el precio, el costo, dónde van, quién los trae. */
export function EditarProductos({ ids, setIds, onCerrar, onVacia }: Propiedades) {
  const { productos, getProducto, discreto, editarProductos, oculta } = useStore((t) => ({
    productos: t.productos,
    getProducto: t.getProducto,
    discreto: t.discreto,
    editarProductos: t.editarProductos,
    oculta: t.oculta,
  }));
  const acciones = accionesDeLote({ discreto });
  const [elegida, setElegida] = useState<AccionDeLote['id']>('precio');
  const accion = acciones.find(({ id }) => id === elegida) ?? acciones[0]!;
  const { de, poner, escritas, reemplazar } = useCapturaDeLote(VACIO);
  const [comun, setComun] = useState(SIN_ELECCION);
  const enLista = ids.flatMap((id) => getProducto(id) ?? []);
  const valorDe = ({ id }: Producto) => (seEscribe(accion.id) ? de(id)[accion.id] : '');
  const nombres = useNombresDeEdicion();
  const estadoDe = useEstadoDeRenglones(accion.id, comun, nombres);

  const hayEscrito = (valores: typeof escritas) =>
    [...valores.values()].some((suyos) => Object.values(suyos).some((texto) => texto.trim()));
  const eligio = Object.entries(comun).some(
    ([campo, valor]) => valor !== SIN_ELECCION[campo as keyof typeof comun],
  );

  return (
    <ListaDeVarios
      titulo="Editar varios productos"
      sub="Lo que aplica parejo a todos. Nombre, código, unidad, empaque y formas de venta se cambian uno por uno."
      {...{ ids, setIds, onCerrar, onVacia }}
      Icono={IconCheck}
      sinCambio={[`no le cambiaste ${accion.conteo}`, `no les cambiaste ${accion.conteo}`]}
      hayCaptura={eligio || hayEscrito(escritas)}
      problemaGeneral={
        accion.id === 'acceso' ? problemaDeAccesosRapidos(enLista, productos, comun.acceso) : null
      }
      columnas={COLUMNAS[accion.id]}
      filaDe={(p) => {
        const estado = estadoDe(p, valorDe(p));
        const { hecho, problema, parche, cambios, notas } = estado;
        const escribir = (texto: string) => poner(p.id, { [accion.id]: texto });
        return {
          ...{ hecho, problema, parche, cambios },
          notas: notas.map(({ texto, cuidado }) => (cuidado ? { texto, tono: 'warn' as const } : texto)),
          celdas: accion.a
            ? celdasPorEscribir(accion, p, estado, { valor: valorDe(p), escribir, oculta })
            : [comoEsta(accion.id, p, nombres), cambios[0]?.despues ?? 'Sin cambio'],
        };
      }}
      onGuardar={(hechas) => {
        const ediciones = hechas.map(({ p, parche, cambios }) => ({
          prod: p,
          parche: parche ?? {},
          cambios,
        }));
        if (!editarProductos(ediciones, { ventana: 'Editar varios', accion: accion.titulo })) return;
        const quedan = new Map([...escritas].map(([id, suyos]) => [id, { ...suyos, [accion.id]: '' }]));
        reemplazar(quedan);
        if (!accion.a) setComun(SIN_ELECCION);
        // Lo que se escribió para otra acción todavía se puede guardar.
        if (!hayEscrito(quedan)) onCerrar();
      }}
      arriba={
        <div className="lote-accion">
          <Campo label="Acción">
            <Selector
              value={accion.id}
              onChange={(id) => setElegida(id as AccionDeLote['id'])}
              opciones={acciones.map(({ id, titulo }) => ({ value: id, label: titulo }))}
            />
          </Campo>
          {seEscribe(accion.id) ? (
            <AplicarATodos
              key={accion.id}
              accion={accion}
              productos={enLista}
              alEscribir={(textos) => {
                for (const [id, texto] of textos) poner(id, { [accion.id]: texto });
              }}
            />
          ) : (
            <ElegirParaTodos
              accion={accion.id}
              comun={comun}
              poner={(cambio) => setComun((antes) => ({ ...antes, ...cambio }))}
            />
          )}
        </div>
      }
    />
  );
}

const cifra = (titulo: string, ancho: number): ColumnaDeLote => ({ titulo, num: true, ancho });
const texto = (titulo: string): ColumnaDeLote => ({ titulo, ancho: 220 });

const COLUMNAS: Readonly<Record<AccionDeLote['id'], readonly ColumnaDeLote[]>> = {
  precio: [
    cifra('Precio actual', 104),
    cifra('Precio nuevo', 128),
    cifra('Quedan', 90),
    cifra('Margen · te deja', 160),
  ],
  costo: [
    cifra('Costo actual', 104),
    cifra('Costo nuevo', 128),
    cifra('Precio', 90),
    cifra('Margen · te deja', 160),
  ],
  minimo: [cifra('Quedan', 110), cifra('Avisa con', 110), cifra('Avisar con', 140)],
  categoria: [texto('Ahora'), texto('Queda en')],
  proveedor: [texto('Ahora'), texto('Queda con')],
  acceso: [cifra('Ahora', 110), cifra('Queda', 110)],
};

interface DeCelda {
  valor: string;
  escribir: (texto: string) => void;
  oculta: (texto: string) => string;
}

/** Lo que hoy tiene de lo que se elige para todos. */
function comoEsta(accion: AccionDeLote['id'], p: Producto, nombres: Required<NombresDeEdicion>): string {
  if (accion === 'acceso') return p.fijo ? 'Sí' : 'No';
  if (accion === 'categoria') return nombres.categoria(p.categoria ?? '');
  return p.proveedorId ? nombres.proveedor(p.proveedorId) : 'Sin proveedor';
}

function celdasPorEscribir(
  { id, titulo }: AccionDeLote,
  p: Producto,
  estado: EstadoRenglonLote,
  { valor, escribir, oculta }: DeCelda,
): ReactNode[] {
  const dinero = (
    <CampoDinero
      key="nuevo"
      aria-label={`${titulo} de ${p.nombre}`}
      value={valor}
      onChange={({ target }) => escribir(target.value)}
    />
  );
  const margen = <Margen key="margen" {...estado} oculta={oculta} />;
  const hay = cantidadDeProducto(p.stock, p);
  if (id === 'precio') return [formatearPesos(p.precio), dinero, hay, margen];
  if (id === 'costo') return [formatearPesos(p.costo), dinero, formatearPesos(p.precio), margen];
  return [
    hay,
    cantidadDeProducto(p.minimo ?? 0, p),
    <CampoConUnidad
      key="nuevo"
      corta={unidadCorta(p)}
      entera={unidadBaseProducto(p) === 'pieza'}
      aria-label={`Mínimo de ${p.nombre}`}
      value={valor}
      onChange={({ target }) => escribir(target.value)}
    />,
  ];
}

const Margen = ({ margen, deja, oculta }: EstadoRenglonLote & Pick<DeCelda, 'oculta'>) => {
  if (margen === null) return '—';
  const dejaEnPesos = deja === null ? '' : ` · ${formatearPesos(deja)}`;
  return <span data-tono={margen < 0 ? 'warn' : undefined}>{oculta(`${margen} %${dejaEnPesos}`)}</span>;
};
