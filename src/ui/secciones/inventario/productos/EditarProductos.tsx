/*
 * Applies one kind of change to many products and saves them together. The chosen action decides
 * how: price, cost and minimum are written line by line, with a rule to fill them all, while the
 * other actions use one shared choice. What is written is kept per product and per action, turned
 * into rows by `filaDeEdicion`, and handed back by `ListaDeVarios` as the finished rows to save.
 * After saving, only that action's texts are cleared, and the window closes once no text is left.
 */
import { useState } from 'react';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import {
  type AccionDeLote,
  accionesDeLote,
  type EscritoEnLote,
  escribirSobre,
  problemaDeAccesosRapidos,
  SIN_ELECCION,
  SIN_ESCRIBIR,
} from '../../../../reglas/productos/edicionDeVarios.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { ListaDeVarios, type PropiedadesDeVarios } from '../../../compartido/productos/ListaDeVarios.tsx';
import { nombresALaVista } from '../../../compartido/productos/lote.ts';
import { useCapturaDeLote } from '../../../compartido/productos/useCapturaDeLote.ts';
import { useFilasRecordadas } from '../../../compartido/productos/useFilasRecordadas.ts';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { Selector } from '../../../componentes/controles/Selector.tsx';
import { IconCheck } from '../../../componentes/iconos/iconos.ts';
import { AplicarATodos, MISMO_VALOR } from './AplicarATodos.tsx';
import { ElegirParaTodos } from './ElegirParaTodos.tsx';
import { COLUMNAS_DE_EDICION, filaDeEdicion } from './filaDeEdicion.tsx';
import { useNombresDeEdicion } from './useNombresDeEdicion.ts';
import './EditarProductos.css';

/** Lo escrito en cada renglón, por lo que se cambia: al pasar de una acción a otra no se pierde. */
const VACIO = { precio: SIN_ESCRIBIR, costo: SIN_ESCRIBIR, minimo: SIN_ESCRIBIR };
/**
 * The keys of `VACIO` define which actions are written line by line; adding one there changes both
 * this type and the check below.
 */
type SeEscribe = keyof typeof VACIO;
const seEscribe = (id: AccionDeLote['id']): id is SeEscribe => id in VACIO;

/** Otra caja pudo cambiar lo mismo después de que aquí se escribió: no se reemplaza sin decirlo. */
function avisoDeCambiados(
  hechas: readonly { p: Producto; cambioDespues: boolean }[],
  { conteo }: AccionDeLote,
): string[] {
  // Keeps only the rows whose product changed after the text was written. An empty result means
  // there is nothing to confirm.
  const cambiados = hechas.flatMap((fila) => (fila.cambioDespues ? fila.p : []));
  if (cambiados.length === 0) return [];
  const queda = cambiados.length === 1 ? 'queda el que escribiste' : 'quedan los que escribiste';
  return [
    `Mientras editabas, alguien cambió ${conteo} de ${nombresALaVista(cambiados)}. Si guardas, ${queda}.`,
  ];
}

/** Cambia una misma cosa de muchos productos: el precio, el costo, dónde van, quién los trae. */
export function EditarProductos({ ids, setIds, onCerrar, onVacia }: PropiedadesDeVarios) {
  const { enVenta, getProducto, discreto, editarProductos, oculta } = useStore((t) => ({
    enVenta: t.productosEnVenta,
    getProducto: t.getProducto,
    discreto: t.discreto,
    editarProductos: t.editarProductos,
    oculta: t.oculta,
  }));
  const acciones = accionesDeLote({ discreto });
  const [elegida, setElegida] = useState<AccionDeLote['id']>('precio');
  // The available actions depend on `discreto`, so the chosen one may be missing from the list;
  // the first takes its place.
  const accion = acciones.find(({ id }) => id === elegida) ?? acciones[0]!;
  const { de, poner, escritas, reemplazar } = useCapturaDeLote(VACIO);
  // One choice for the whole batch, unlike `escritas`, which goes by product.
  const [comun, setComun] = useState(SIN_ELECCION);
  const [regla, ponerRegla] = useState(MISMO_VALOR);
  // Ids that no longer lead to a product are skipped, so the rule and the quick access check work
  // only with those found.
  const enLista = ids.flatMap((id) => getProducto(id) ?? []);
  const nombres = useNombresDeEdicion();
  const escribirEn = (p: Producto, texto: string) => {
    // The product goes in with the text because the entry is tied to the value in view when it was
    // typed. If Sal goes from 10 to 30 after writing 12, the row warns; writing 33 afterwards
    // renews the entry and the warning goes away. Actions without lines write nothing.
    if (seEscribe(accion.id)) poner(p.id, { [accion.id]: escribirSobre(p, accion.id, texto) });
  };
  // Rows are remembered, so whatever they use besides the product and its text must be in the
  // dependency list; leaving out `comun`, for example, could keep rows showing the previous
  // choice.
  const hacerFila = useFilasRecordadas(
    (p, escrito: EscritoEnLote) => {
      const escribir = (texto: string) => escribirEn(p, texto);
      return filaDeEdicion(p, escrito, { accion, comun, nombres, oculta, escribir });
    },
    [accion, comun, nombres, oculta],
  );

  // Looks at all the actions, not just the visible one, so a minimum left unsaved counts while
  // prices are being edited. Text made only of spaces does not count.
  const hayEscrito = (valores: typeof escritas) =>
    [...valores.values()].some((suyos) => Object.values(suyos).some(({ texto }) => texto.trim()));
  // Any field that differs from the starting choice counts as captured work, and the window then
  // has something to lose.
  const eligio = Object.entries(comun).some(
    ([campo, valor]) => valor !== SIN_ELECCION[campo as keyof typeof comun],
  );

  return (
    <ListaDeVarios
      titulo="Editar varios productos"
      sub="Lo que aplica parejo a todos. Nombre, código, unidad, empaque y formas de venta se cambian uno por uno."
      {...{ ids, setIds, onCerrar, onVacia }}
      empiezaEn={ids[0]}
      Icono={IconCheck}
      sinCambio={[`no le cambiaste ${accion.conteo}`, `no les cambiaste ${accion.conteo}`]}
      hayCaptura={eligio || regla.valor.trim() !== '' || hayEscrito(escritas)}
      problemaGeneral={
        accion.id === 'acceso' ? problemaDeAccesosRapidos(enLista, enVenta, comun.acceso) : null
      }
      columnas={COLUMNAS_DE_EDICION[accion.id]}
      filaDe={(p) => hacerFila(p, seEscribe(accion.id) ? de(p.id)[accion.id] : SIN_ESCRIBIR)}
      confirmar={(hechas) => avisoDeCambiados(hechas, accion)}
      onGuardar={(hechas) => {
        const ediciones = hechas.map(({ p, parche, cambios }) => ({
          prod: p,
          parche: parche ?? {},
          cambios,
        }));
        // If the shop does not accept the edits, nothing is cleared and the window stays as it
        // was.
        if (!editarProductos(ediciones, { ventana: 'Editar varios', accion: accion.titulo })) return;
        // Blanks the current action for every product with something written, and keeps the
        // others. After saving prices, a minimum of 9 written for Sal is still here. The closing
        // check uses this map because `escritas` still holds the values from before saving.
        const quedan = new Map(
          [...escritas].map(([id, suyos]) => [id, { ...suyos, [accion.id]: SIN_ESCRIBIR }]),
        );
        reemplazar(quedan);
        // Returns the shared choice to its starting point so that `eligio` stops counting it as
        // unsaved.
        if (!accion.a) setComun(SIN_ELECCION);
        // Lo que se escribió para otra acción todavía se puede guardar.
        if (!hayEscrito(quedan)) onCerrar();
      }}
      arriba={
        <div className="lote-accion">
          <Campo label="Acción">
            <Selector
              value={accion.id}
              onChange={(id) => {
                setElegida(id as AccionDeLote['id']);
                // The modes depend on the action, so the rule starts over: a percentage chosen for
                // prices might not exist for the minimum. The lines already written are not
                // touched.
                ponerRegla(MISMO_VALOR);
              }}
              opciones={acciones.map(({ id, titulo }) => ({ value: id, label: titulo }))}
            />
          </Campo>
          {seEscribe(accion.id) ? (
            <AplicarATodos
              {...{ accion, regla, ponerRegla }}
              productos={enLista}
              alEscribir={(textos) => {
                // Goes through the products rather than the texts because writing a line needs the
                // whole product, not just its id.
                for (const p of enLista) {
                  const texto = textos.get(p.id);
                  // A product the rule could not handle has no text, and keeps whatever was
                  // already written in its line.
                  if (texto !== undefined) escribirEn(p, texto);
                }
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
