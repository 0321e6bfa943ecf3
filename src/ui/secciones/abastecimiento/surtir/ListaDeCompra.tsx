import { useMemo, useState } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import { cantidadDeProducto } from '../../../../reglas/productos/unidades.ts';
import {
  costoDePedir,
  esUrgente,
  type GrupoDeCompra,
  gruposDeCompra,
} from '../../../../reglas/proveedores/listaDeCompra.ts';
import { type RenglonReorden, textoCantidadReorden } from '../../../../reglas/proveedores/reorden.ts';
import { diasParaVisita, textoProximaVisita } from '../../../../reglas/proveedores/visitas.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useListaProgresiva } from '../../../piezas/comunes/useListaProgresiva.ts';
import { Boton } from '../../../piezas/controles/Boton.tsx';
import { Ficha } from '../../../piezas/controles/Ficha.tsx';
import { Panel } from '../../../piezas/datos/Panel.tsx';
import { Vacio } from '../../../piezas/datos/Vacio.tsx';
import { useTareas } from '../../../temas/tareas/useTareas.ts';

interface Propiedades {
  porTraer: readonly RenglonReorden[];
  /** Si no falta nada es porque ya se recibió, no porque sobre. */
  todoRecibido: boolean;
  ahora: Date;
  alLlegar: (renglon: RenglonReorden) => void;
}

export function ListaDeCompra({ porTraer, todoRecibido, ahora, alLlegar }: Propiedades) {
  const proveedores = useStore((t) => t.proveedores);
  const { puedeHacer } = useTareas();
  const [conseguidos, setConseguidos] = useState<ReadonlySet<string>>(new Set());
  const grupos = useMemo(() => gruposDeCompra(porTraer, proveedores, ahora), [porTraer, proveedores, ahora]);

  // Una tienda grande puede tener miles de productos bajo su mínimo.
  const cuantos = useListaProgresiva(porTraer.length);

  const marcar = (id: string) => {
    const otros = new Set(conseguidos);
    if (!otros.delete(id)) otros.add(id);
    setConseguidos(otros);
  };
  if (grupos.length === 0)
    return (
      <Panel>
        <Vacio title="Todo surtido">
          {todoRecibido
            ? 'Lo que estaba bajo mínimo recibió mercancía esta semana. Volverá a salir si baja otra vez.'
            : 'Todos tus productos están por encima de su mínimo. Cuando alguno baje, aparecerá aquí con la cantidad sugerida.'}
        </Vacio>
      </Panel>
    );
  return hastaCompletar(grupos, cuantos).map(({ grupo, aLaVista }) => (
    <article key={grupo.proveedorId} className="card abas-grupo" data-grupo={grupo.proveedorId ?? 'sin'}>
      <CabezaDeGrupo grupo={grupo} ahora={ahora} />
      <ul>
        {aLaVista.map((renglon) => (
          <li
            key={renglon.id}
            data-producto={renglon.id}
            data-conseguido={conseguidos.has(renglon.id) || undefined}
          >
            <input
              type="checkbox"
              aria-label={`Ya lo tengo: ${renglon.nombre}`}
              title="Ya lo tengo. No cambia tu inventario."
              checked={conseguidos.has(renglon.id)}
              onChange={() => marcar(renglon.id)}
            />
            <div className="abas-renglon-txt">
              <strong>{renglon.nombre}</strong>
              <small>
                <b>Pide {textoCantidadReorden(renglon)}</b> · quedan{' '}
                {cantidadDeProducto(renglon.stock, renglon)}
              </small>
            </div>
            <Urgencia renglon={renglon} />
            {puedeHacer('reabastecer') && (
              <Boton
                tipo="renglon"
                title="Dar entrada a la mercancía con su cantidad y su costo"
                onClick={() => alLlegar(renglon)}
              >
                Registrar entrada
              </Boton>
            )}
          </li>
        ))}
      </ul>
    </article>
  ));
}

/** Los primeros renglones de la lista, cada uno en su grupo; un grupo que no alcanza todavía no se dibuja. */
function hastaCompletar(grupos: readonly GrupoDeCompra[], cuantos: number) {
  let quedan = cuantos;
  return grupos.flatMap((grupo) => {
    const aLaVista = grupo.renglones.slice(0, quedan);
    quedan -= aLaVista.length;
    return aLaVista.length > 0 ? { grupo, aLaVista } : [];
  });
}

function CabezaDeGrupo({ grupo: { proveedor, renglones }, ahora }: { grupo: GrupoDeCompra; ahora: Date }) {
  const visita = proveedor && textoProximaVisita(proveedor, ahora);
  return (
    <header className="abas-grupo-cab">
      <div>
        <h4>{proveedor?.nombre ?? 'Sin proveedor asignado'}</h4>
        <small>
          {contarCon(renglones.length, 'producto')} · <b>{formatearPesos(costoDePedir(renglones))}</b>
        </small>
      </div>
      {visita && <Ficha tono={diasParaVisita(proveedor, ahora) === 0 ? 'ok' : undefined}>{visita}</Ficha>}
    </header>
  );
}

function Urgencia({ renglon }: { renglon: RenglonReorden }) {
  if (esUrgente(renglon)) return <Ficha tono="bad">Hoy mismo</Ficha>;
  if (renglon.sinRitmo) return <Ficha>Sin ventas recientes</Ficha>;
  return <Ficha tono="warn">{renglon.diasRestantes} días</Ficha>;
}
